import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { provideToast } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { isValidContact, type PayeeContact, payeeSearchQuery } from './payeeSearch';
import { addressCheckQuery } from './recipientChecks';

let server: TestExchange;
beforeAll(async () => {
  // The streams log that there is no browser.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
  const [, second] = server.exchange().accounts.all();
  if (second) second.mobile = { countryCode: '+86', number: '13800138000' };
});
afterAll(() => server.close());

const contact = (kind: PayeeContact['kind'], account: string, dialCode = ''): PayeeContact => ({
  kind,
  account,
  dialCode,
});

/** Sets the exchange's next response for each path, whatever the request contains. */
const respondWith = (responses: readonly object[]) =>
  fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'default', responses }),
  });

test.each([
  [contact('uid', '10000002'), 'Second'],
  [contact('email', 'second@tembix.test'), 'Second'],
  [contact('phone', '13800138000', '+86'), 'Second'],
  [contact('phone', '13800138000', '+1'), undefined],
  // The exchange finds the user with this UID, but a phone number was meant.
  [contact('phone', '10000002'), undefined],
  [contact('uid', '10000003'), undefined],
])('search for %o finds the user %s', async (searched, name) => {
  const response = await new QueryClient().fetchQuery(payeeSearchQuery(searched));
  expect(response.user?.nickname).toBe(name);
});

test.each([
  ['the number in another format', { uid: '7', mobileNumber: '+86 138-0013' }, '7'],
  ['no UID', { mobileNumber: '13800138000' }, ''],
  [
    'the number as the UID of another user',
    { uid: '8613800138', nickname: 'Somebody else' },
    undefined,
  ],
  ['only empty fields', { uid: 0, email: '', nickname: '' }, undefined],
])(
  'checks that a user found by a phone number has this number: response with %s',
  async (_, data, uid) => {
    const path = '/spot/api/inner_address/query_user';
    await respondWith([{ path, code: '0', data }]);
    const typed = contact('phone', '13800138', '+86');
    const { user } = await new QueryClient().fetchQuery(payeeSearchQuery(typed));
    expect(user?.uid).toBe(uid);
  },
);

test.each([
  [{ nickname: 'Ann' }, '12345'],
  [{ uid: '7', nickname: 'Ann' }, undefined],
  [{ mobileNumber: '12345', nickname: 'Ann' }, undefined],
  [{ mobileNumber: '12**5', nickname: 'Ann' }, undefined],
  [{}, undefined],
])('search for UID 12345 with the response %j finds the UID %s', async (data, uid) => {
  await respondWith([{ path: '/spot/api/inner_address/query_user', code: '0', data }]);
  const { user } = await new QueryClient().fetchQuery(payeeSearchQuery(contact('uid', '12345')));
  expect(user?.uid).toBe(uid);
});

test("doesn't take a blocked or rate-limited request for a refused address or user", async () => {
  const path = '/spot/api/addr/check_withdraw_addr_status';
  const target = { networkLabel: 'USDT', address: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8', memo: '' };
  const check = () => new QueryClient().fetchQuery({ ...addressCheckQuery(target), retry: false });
  const blocked = { code: '40336', msg: 'Blocked' };
  // A notice on the screen reports the first blocked request, whose own message is therefore
  // removed.
  provideToast(() => {});
  for (const msg of ['', 'Blocked']) {
    await respondWith([{ path, ...blocked }]);
    await expect(check()).rejects.toMatchObject({ code: '40336', msg });
  }
  await respondWith([{ path: '/spot/api/inner_address/query_user', ...blocked }]);
  const find = new QueryClient().fetchQuery(payeeSearchQuery(contact('uid', '10000002')));
  await expect(find).rejects.toMatchObject({ code: '40336' });
  await respondWith([{ path, status: 429, html: '<h1>Too Many Requests</h1>' }]);
  await expect(check()).rejects.toMatchObject({ code: '429' });
  await respondWith([{ path, code: '10001', msg: '' }]);
  expect(await check()).toMatchObject({ isAccepted: false });
});

test("recognises the user's own account", async () => {
  const response = await new QueryClient().fetchQuery(payeeSearchQuery(contact('uid', '10000001')));
  expect(response).toMatchObject({ isSelf: true });
});

test.each([
  [contact('uid', '1234567890'), true],
  [contact('uid', '12345678901'), false],
  [contact('phone', '1234567890123456'), false],
  [contact('email', 'ann@'), false],
])('checks the format of %o: %s', (typed, expected) => {
  expect(isValidContact(typed)).toBe(expected);
});
