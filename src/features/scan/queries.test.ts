import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { provideSession } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { requestLoginDevice, requestScanVerification, requestTransferPayload } from './queries';

vi.hoisted(() => vi.stubEnv('VITE_LOGIN_CODE_SALT', 'sandbox-salt-0'));

let exchange: TestExchange;

beforeAll(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
  const session = { uid: '10000001', sessionGeneration: 1, credentialGeneration: 1 };
  const token = exchange.signIn();
  provideSession({
    current: () => ({ ...session, token }),
    expireSessionCredential: () => false,
    expireSession() {},
    clearAccountPoolAndActiveUser() {},
    showPasswordResetRequired() {},
    goToLogin() {},
  });
});
afterAll(() => exchange.close());

/** What the exchange says to the next request for a path, whatever is asked. */
const answerWith = (answers: readonly object[]) =>
  fetch(`${exchange.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'default', answers }),
  });

test('the exchange tells which browser a signed sign-in code belongs to', async () => {
  const found = await requestLoginDevice('web-login-0001');
  expect(found.data).toEqual({ ipAddress: '203.0.113.7', equipment: 'Chrome on Windows' });
});

test.each(['web-login-0002', 'web:login|2', 'https://www.tembix.test/login?{"id":2}', '7'])(
  'whether "%s" is a sign-in code the exchange knows',
  async (text) =>
    expect(await requestLoginDevice(text)).toMatchObject({ code: '10031', data: null }),
);

test.each([
  'otpauth://totp/Tembix:demo?secret=JBSWY3DPEHPK3PXP',
  'WIFI:S:Home;T:WPA;P:secret;;',
  'abandon abandon abandon abandon abandon about',
  'あいこくしん　あいさつ',
  '',
])('what is no sign-in code is not sent: %s', async (text) => {
  const send = vi.spyOn(globalThis, 'fetch');
  expect(await requestLoginDevice(text)).toMatchObject({ code: '-1', data: null });
  expect(send).not.toHaveBeenCalled();
  send.mockRestore();
});

test('a waiting operation is read with its amounts as decimal texts', async () => {
  const { data } = await requestScanVerification('biometric_verification_transfer');
  expect(data).toMatchObject({ operationType: 0, uid: '10000001', amount: '25.5', free: '0' });
});

test('a browser that isn’t named can’t be signed in', async () => {
  const path = '/spot/api/app/get_ip_by_qrcode';
  await answerWith([{ path, code: '0', data: { ipAddress: '203.0.113.7' } }]);
  expect(await requestLoginDevice('web-login-0001')).toMatchObject({ code: '-1', data: null });
});

test('a payment to a phone number that comes as a number is read', async () => {
  const path = '/customer/api/user/scan/qrcode';
  const data = { operationType: 0, amount: '1', paymentAccount: 13800138000, symbol: 'USDT' };
  await answerWith([{ path, code: '0', data }]);
  const answer = await requestScanVerification('biometric_verification_transfer');
  expect(answer.data).toMatchObject({ paymentAccount: '13800138000' });
});

test('a payee is read whatever form the number has and whatever is missing', async () => {
  const { data } = await requestTransferPayload('10000002-USDT');
  expect(data).toMatchObject({ transferUid: '10000002', coinSymbol: 'USDT', avatarUrl: '' });
});
