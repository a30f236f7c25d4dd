import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { provideNotice } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { addressCheckQuery } from './checkAddress';
import { type Contact, isWellFormed, payeeQuery } from './findPayee';

let server: TestExchange;
beforeAll(async () => {
  // The streams have no browser here, and say so.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
  const [, second] = server.exchange().accounts.all();
  if (second) second.mobile = { countryCode: '+86', number: '13800138000' };
});
afterAll(() => server.close());

const contact = (kind: Contact['kind'], account: string, dialCode = ''): Contact => ({
  kind,
  account,
  dialCode,
});

/** What the exchange says to the next request for a path, whatever is asked. */
const answerWith = (answers: readonly object[]) =>
  fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'default', answers }),
  });

test.each([
  [contact('uid', '10000002'), 'Second'],
  [contact('email', 'second@tembix.test'), 'Second'],
  [contact('phone', '13800138000', '+86'), 'Second'],
  [contact('phone', '13800138000', '+1'), undefined],
  // The exchange finds the user with this UID; a phone number was meant.
  [contact('phone', '10000002'), undefined],
  [contact('uid', '10000003'), undefined],
])('%o is %s', async (wanted, name) => {
  const answer = await new QueryClient().fetchQuery(payeeQuery(wanted));
  expect(answer.user?.nickname).toBe(name);
});

test.each([
  ['another way to write the number', { uid: '7', mobileNumber: '+86 138-0013' }, '7'],
  ['no UID', { mobileNumber: '13800138000' }, ''],
  ['the number as a UID', { uid: '8613800138', nickname: 'Somebody else' }, undefined],
  ['an empty record', { uid: 0, email: '', nickname: '' }, undefined],
])('found by a phone number with %s', async (_, data, uid) => {
  const path = '/spot/api/inner_address/query_user';
  await answerWith([{ path, code: '0', data }]);
  const typed = contact('phone', '13800138', '+86');
  const { user } = await new QueryClient().fetchQuery(payeeQuery(typed));
  expect(user?.uid).toBe(uid);
});

test.each([
  [{ nickname: 'Ann' }, '12345'],
  [{ uid: '7', nickname: 'Ann' }, undefined],
  [{ mobileNumber: '12345', nickname: 'Ann' }, undefined],
  [{ mobileNumber: '12**5', nickname: 'Ann' }, undefined],
  [{}, undefined],
])('by the UID 12345 %j is found as %s', async (data, uid) => {
  await answerWith([{ path: '/spot/api/inner_address/query_user', code: '0', data }]);
  const { user } = await new QueryClient().fetchQuery(payeeQuery(contact('uid', '12345')));
  expect(user?.uid).toBe(uid);
});

test('a request that is blocked or turned away refuses no address, and no user', async () => {
  const path = '/spot/api/addr/check_withdraw_addr_status';
  const target = { networkLabel: 'USDT', address: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8', memo: '' };
  const check = () => new QueryClient().fetchQuery({ ...addressCheckQuery(target), retry: false });
  const blocked = { code: '40336', msg: 'Blocked' };
  // A notice on the screen tells of the first one, whose message is taken away.
  provideNotice(() => {});
  for (const msg of ['', 'Blocked']) {
    await answerWith([{ path, ...blocked }]);
    await expect(check()).rejects.toMatchObject({ code: '40336', msg });
  }
  await answerWith([{ path: '/spot/api/inner_address/query_user', ...blocked }]);
  const find = new QueryClient().fetchQuery(payeeQuery(contact('uid', '10000002')));
  await expect(find).rejects.toMatchObject({ code: '40336' });
  await answerWith([{ path, status: 429, html: '<h1>Too Many Requests</h1>' }]);
  await expect(check()).rejects.toMatchObject({ code: '429' });
  await answerWith([{ path, code: '10001', msg: '' }]);
  expect(await check()).toMatchObject({ isAccepted: false });
});

test('the user is told from others', async () => {
  const answer = await new QueryClient().fetchQuery(payeeQuery(contact('uid', '10000001')));
  expect(answer).toMatchObject({ isSelf: true });
});

test.each([
  [contact('uid', '1234567890'), true],
  [contact('uid', '12345678901'), false],
  [contact('phone', '1234567890123456'), false],
  [contact('email', 'ann@'), false],
])('%o is well formed: %s', (typed, expected) => {
  expect(isWellFormed(typed)).toBe(expected);
});
