import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { anyTime } from '@/data/sending/testing/anyTime';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { readForcedResponses } from '../../../sandbox/http/readForcedResponses';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange } from '../../../sandbox/testing';
import { transferLookUp } from './transfer.lookUp';

const server = await startTestExchange();
afterAll(() => server.close());

beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await connectTo(server);
  await signInTo(server);
});

test("doesn't count a pending or failed transfer as completed", async () => {
  const path = '/spot/api/user/assets/spot/getRecordList';
  const commonFields = { coinSymbol: 'USDT', recordType: 'CO_TRANSFER', changeAmount: '-100' };
  const changeTimestamp = Date.now();
  const find = async (...states: readonly number[]) => {
    const records = states.map((state) => ({
      ...commonFields,
      id: `${state}`,
      state,
      changeTimestamp,
    }));
    const response = { path, code: '0', data: { records, total: records.length } };
    server.exchange().conditions.forcedResponses = readForcedResponses([response]);
    const lookUp = transferLookUp({ from: 'spot', to: 'futures', coin: 'USDT', amount: '100' });
    return lookUp.find?.(anyTime);
  };
  expect(await find(0, 1, 2)).toEqual(['CO_TRANSFER 1']);
  expect(await find(2)).toEqual([]);
  await expect(find(0, 2)).rejects.toThrow();
});

test("doesn't mistake a transfer to the spot account for one of the same amount to earn", async () => {
  beginScenario(server.exchange(), 'earn', {});
  const lookUp = transferLookUp({ from: 'futures', to: 'earn', coin: 'USDT', amount: '100' });
  const transfer = (transferType: string) =>
    post('/spot/api/contract/co_transfer', {
      body: { transferType, coinSymbol: 'USDT', amount: 100 },
      read: anything,
    });
  await transfer('contract_to_wallet');
  expect(await lookUp.find?.(anyTime)).toEqual([]);
  await transfer('contract_to_earn');
  expect(await lookUp.find?.(anyTime)).toHaveLength(1);
});
