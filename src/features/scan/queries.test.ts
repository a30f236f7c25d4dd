/*
 * Runs the request functions against a sandbox exchange and checks what they make of its
 * responses: refusals, missing fields, and numbers sent where text is expected. One exchange and
 * one session serve all the tests, so both are set up once. A test that needs a special response
 * sets it just before its own request, which uses it up.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { provideSession } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { requestLoginDevice, requestScanVerification, requestTransferPayload } from './queries';

// vi.hoisted runs before the imports are evaluated. As a plain statement this would come after
// them, too late for a module that reads the environment while it loads.
vi.hoisted(() => vi.stubEnv('VITE_LOGIN_CODE_SALT', 'sandbox-salt-0'));

let exchange: TestExchange;

beforeAll(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
  const session = { uid: '10000001', sessionGeneration: 1, credentialGeneration: 1 };
  const token = exchange.signIn();
  // A fixed session with the token that the sandbox issued. The callbacks for expiry and sign-out
  // do nothing, so no response can change who is signed in for the tests that follow.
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

/** Sets the exchange's response to the next request for a path. */
const respondWith = (responses: readonly object[]) =>
  fetch(`${exchange.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'default', responses }),
  });

test('returns the browser that a sign-in code belongs to', async () => {
  const response = await requestLoginDevice('web-login-0001');
  expect(response.data).toEqual({ ipAddress: '203.0.113.7', equipment: 'Chrome on Windows' });
});

// The code 10031 comes from the exchange, which shows that the text was sent: one held back on the
// phone gives "-1".
test.each(['web-login-0002', 'web:login|2', 'https://www.tembix.test/login?{"id":2}', '7'])(
  'lets the exchange decide whether "%s" is a sign-in code',
  async (text) =>
    expect(await requestLoginDevice(text)).toMatchObject({ code: '10031', data: null }),
);

test.each([
  'otpauth://totp/Tembix:demo?secret=JBSWY3DPEHPK3PXP',
  'WIFI:S:Home;T:WPA;P:secret;;',
  'abandon abandon abandon abandon abandon about',
  'あいこくしん　あいさつ',
  '',
])("doesn't send a text that can't be a sign-in code: %s", async (text) => {
  // The code "-1" alone wouldn't prove that nothing was sent, because an unreadable response gives
  // it too. The spy does; restoring it removes it from the global fetch before the next row.
  const send = vi.spyOn(globalThis, 'fetch');
  expect(await requestLoginDevice(text)).toMatchObject({ code: '-1', data: null });
  expect(send).not.toHaveBeenCalled();
  send.mockRestore();
});

test('reads the amounts of a pending operation as decimal strings', async () => {
  const { data } = await requestScanVerification('biometric_verification_transfer');
  expect(data).toMatchObject({ operationType: 0, uid: '10000001', amount: '25.5', free: '0' });
});

// The response has the success code "0" but no equipment. The reader requires that field, so the
// result is a failure without data, not a half-filled device.
test("refuses to sign in a browser that the exchange doesn't name", async () => {
  const path = '/spot/api/app/get_ip_by_qrcode';
  await respondWith([{ path, code: '0', data: { ipAddress: '203.0.113.7' } }]);
  expect(await requestLoginDevice('web-login-0001')).toMatchObject({ code: '-1', data: null });
});

test("reads a payee's phone number that is sent as a number", async () => {
  const path = '/customer/api/user/scan/qrcode';
  const data = { operationType: 0, amount: '1', paymentAccount: 13800138000, symbol: 'USDT' };
  await respondWith([{ path, code: '0', data }]);
  const response = await requestScanVerification('biometric_verification_transfer');
  expect(response.data).toMatchObject({ paymentAccount: '13800138000' });
});

test('reads a payee whose UID is sent as a number and whose avatar is missing', async () => {
  const { data } = await requestTransferPayload('10000002-USDT');
  expect(data).toMatchObject({ transferUid: '10000002', coinSymbol: 'USDT', avatarUrl: '' });
});
