import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { isUnderWay, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import {
  deletingAddresses,
  passOnRemark,
  recentAddressesQuery,
  savedAddressesQuery,
  savingAddress,
  savingPayee,
} from '.';

let server: TestExchange;
beforeAll(async () => {
  // The streams have no browser here, and say so.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

async function proof(operationType = 13) {
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType }, read: anything });
  const code = server.exchange().codes.open().at(-1)?.code ?? '';
  return { emailCode: code, validCodeType: 1 };
}

const address = {
  network: 'USDT',
  address: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8',
  memo: '',
  remark: '',
  isTrusted: false,
};
const payee = {
  kind: 'email',
  account: 'second@tembix.test',
  dialCode: '',
  remark: '',
  isTrusted: false,
} as const;

const saves = [
  ['an address', savingAddress(null, address)],
  ['a user', savingPayee(null, payee)],
] as const;

test.each(saves)('%s whose answer was lost is found in the list', async (_name, saving) => {
  const save = (fields: object) =>
    sendOnce({ ...saving, isTap: false, body: { ...saving.body, ...fields } });
  expect(await save({ emailCode: 'wrong', validCodeType: 1 })).toMatchObject({ kind: 'refused' });
  const proven = await proof();
  beginScenario(server.exchange(), 'lost answers', { path: saving.path });
  expect(await save(proven)).toMatchObject({ kind: 'placed' });
});

test('an address on another network isn’t taken for the one that was to be saved', async () => {
  const { find } = savingAddress(null, { ...address, network: 'USDTERC20' });
  expect(await find.find?.(anyTime)).toBe(false);
});

test('a changed remark reaches the other list, also while nobody looks at either', async () => {
  const client = new QueryClient();
  const second = { ...address, address: 'TXYZopYRdj2D9XRtbG411XZZ3kM5VkAeBf' };
  const save = ({ body, ...saving }: ReturnType<typeof savingAddress>, proven: object) =>
    sendOnce({ ...saving, isTap: false, body: { ...body, ...proven } });
  await save(savingAddress(null, second), await proof());
  const saved = (await client.fetchQuery(savedAddressesQuery('USDT'))).find(
    (one) => one.address === second.address,
  );
  if (!saved) throw new Error('It isn’t in the list');
  client.setQueryData(recentAddressesQuery.queryKey, [{ ...saved, id: '9', isRecent: true }]);
  await save(savingAddress(saved.id, { ...second, remark: 'Ledger' }), await proof(1301));
  await passOnRemark(client, 'USDT', saved);
  expect(client.getQueryData(recentAddressesQuery.queryKey)).toMatchObject([{ remark: 'Ledger' }]);
});

test('ending the trust in one address waits for no other; deleting it with others does', async () => {
  const { conditions } = server.exchange();
  conditions.latency = 500;
  onTestFinished(() => {
    conditions.latency = 0;
  });
  const change = (saving: ReturnType<typeof savingAddress>) =>
    sendOnce({ ...saving, isTap: false });
  const trusts = ['1', '2'].map((id) => change(savingAddress(id, address)));
  await vi.waitFor(() => expect(isUnderWay('address 2')).toBe(true));
  expect(await change(deletingAddresses(['2', '3'].map((id) => ({ id, address: '' }))))).toEqual({
    kind: 'busy',
  });
  // Both have left: the exchange misses their codes.
  expect(await Promise.all(trusts)).toMatchObject([{ kind: 'refused' }, { kind: 'refused' }]);
});
