import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { isActionPending, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import {
  deleteAddressesAction,
  recentAddressesQuery,
  saveAddressAction,
  savedAddressesQuery,
  savePayeeAction,
  syncRemark,
} from '.';

let server: TestExchange;
beforeAll(async () => {
  // The streams log that there is no browser.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

/** Values of `operationType`. */
const ADDING = 13;
const EDITING = 1301;

async function requestVerification(operationType = ADDING) {
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType }, read: anything });
  const code = server.exchange().codes.validCodes().at(-1)?.code ?? '';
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

const saveActions = [
  ['an address', saveAddressAction(null, address)],
  ['a user', savePayeeAction(null, payee)],
] as const;

test.each(saveActions)(
  'finds %s in the saved list if the response is missing',
  async (_name, action) => {
    const save = (fields: object) =>
      sendOnce({ ...action, isTap: false, body: { ...action.body, ...fields } });
    expect(await save({ emailCode: 'wrong', validCodeType: 1 })).toMatchObject({ kind: 'refused' });
    const verification = await requestVerification();
    beginScenario(server.exchange(), 'lost answers', { path: action.path });
    expect(await save(verification)).toMatchObject({ kind: 'placed' });
  },
);

test("doesn't mistake the same address on another network for the saved one", async () => {
  const { lookUp } = saveAddressAction(null, { ...address, network: 'USDTERC20' });
  expect(await lookUp.find?.(anyTime)).toBe(false);
});

test('copies a changed remark to the other list, even if neither list is displayed', async () => {
  const client = new QueryClient();
  const second = { ...address, address: 'TXYZopYRdj2D9XRtbG411XZZ3kM5VkAeBf' };
  const save = ({ body, ...action }: ReturnType<typeof saveAddressAction>, verification: object) =>
    sendOnce({ ...action, isTap: false, body: { ...body, ...verification } });
  await save(saveAddressAction(null, second), await requestVerification());
  const saved = (await client.fetchQuery(savedAddressesQuery('USDT'))).find(
    (entry) => entry.address === second.address,
  );
  if (!saved) throw new Error('The saved address isn’t in the list');
  client.setQueryData(recentAddressesQuery.queryKey, [{ ...saved, id: '9', isRecent: true }]);
  await save(
    saveAddressAction(saved.id, { ...second, remark: 'Ledger' }),
    await requestVerification(EDITING),
  );
  await syncRemark(client, 'USDT', saved);
  expect(client.getQueryData(recentAddressesQuery.queryKey)).toMatchObject([{ remark: 'Ledger' }]);
});

test("changes two addresses in parallel, but doesn't delete an address with a pending change", async () => {
  const { conditions } = server.exchange();
  conditions.latency = 500;
  onTestFinished(() => {
    conditions.latency = 0;
  });
  const change = (action: ReturnType<typeof saveAddressAction>) =>
    sendOnce({ ...action, isTap: false });
  const changes = ['1', '2'].map((id) => change(saveAddressAction(id, address)));
  await vi.waitFor(() => expect(isActionPending('address 2')).toBe(true));
  expect(
    await change(deleteAddressesAction(['2', '3'].map((id) => ({ id, address: '' })))),
  ).toEqual({
    kind: 'busy',
  });
  // Both requests were sent: the exchange refuses them because the verification codes are missing.
  expect(await Promise.all(changes)).toMatchObject([{ kind: 'refused' }, { kind: 'refused' }]);
});
