import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createQueryClient } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { currentSession } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import { copyResult } from './copying/copies';
import { leaderStatistics, yieldCurve } from './copying/leaders';
import { sharesOfMonth } from './copying/leading';
import { earnQueries } from './earn/queries';
import { entryCatalogueQuery } from './quickEntries/entryQueries';
import { fetchQuickWithdrawal, quickWithdrawalQuery, withdrawalCostsQuery } from './withdrawals';

let server: TestExchange;

beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

const answer = (path: string, data: unknown) =>
  server.ask('sandbox/scenario', {
    name: 'default',
    answers: [{ path: `/${path}`, code: '0', data }],
  });

const STATISTICS = 'follow/statistics/leader';
const client = createQueryClient();

test.each<[string, string, unknown, () => Promise<unknown>, unknown]>([
  [
    'quick withdrawal that was never set up is off',
    'web/api/v1/withdraw/config/get_fast_withdraw',
    null,
    () => client.fetchQuery(quickWithdrawalQuery),
    { isOn: false, choices: [] },
  ],
  [
    'a limit of 0 for quick withdrawals is none',
    'web/api/v1/withdraw/config/get_fast_withdraw',
    { fastWithdrawSwitch: 1, withdrawValuationPerTimeLimit: '0' },
    fetchQuickWithdrawal,
    { isOn: true, perWithdrawal: null },
  ],
  [
    'who copies nobody has earned nothing that is known',
    'follow/follower/brief',
    null,
    () => client.fetchQuery(copyResult()),
    { netPnl: null },
  ],
  [
    'a product has the id by which it was asked for',
    'api/earn/product/detail',
    { coin: 'USDT' },
    () => client.fetchQuery(earnQueries.product('1001')),
    { productId: '1001', coin: 'USDT' },
  ],
  [
    'a limit may come with its thousands set apart',
    'spot/api/cost/GetcostV3',
    { withdraw_max: '1,000,000' },
    () => client.fetchQuery(withdrawalCostsQuery('USDT')),
    { withdraw_max: '1000000' },
  ],
  [
    'a point of a curve needs neither a number nor a day',
    `${STATISTICS}/yield/rate`,
    { yieldRate: [{ date: '2026-01-01', yieldRate: 'NaN' }, { yieldRate: '5' }] },
    () => client.fetchQuery(yieldCurve('7', 7)),
    [{ value: '0' }, { value: '5' }],
  ],
  [
    'a yield that is no number is 0, and a rate of wins isn’t known',
    `${STATISTICS}/data`,
    { totalYieldRate: 'NaN', winRate: 'NaN' },
    () => client.fetchQuery(leaderStatistics('7', 7)),
    { totalYieldRate: '0', winRate: null },
  ],
  [
    'a yield that is missing isn’t known',
    `${STATISTICS}/data`,
    { winRate: '5' },
    () => client.fetchQuery(leaderStatistics('7', 30)),
    { totalYieldRate: null },
  ],
  [
    'a month without shares can name its days',
    'follow/leader/profit/share/history',
    { data: { '2026-05-01': null, '2026-05-02': '' } },
    () => client.fetchQuery(sharesOfMonth('2026-05')),
    { totalProfit: '0', data: { '2026-05-01': null } },
  ],
])('%s', async (_, path, data, ask, expected) => {
  await answer(path, data);
  expect(await ask()).toMatchObject(expected as object);
});

test('without a catalogue of shortcuts the last one stays, else there is none of his own', async () => {
  const path = 'operations/api/app_kingkong/user/catalog';
  const { uid } = currentSession();
  const query = { ...entryCatalogueQuery(uid ?? '', 'en-US'), staleTime: 0 };
  const ask = async (data: unknown) => {
    await answer(path, data);
    return client.fetchQuery(query);
  };
  expect(await ask(null)).toBeNull();
  const catalogue = { selected: { items: [3] } };
  await ask(catalogue);
  expect(await ask(null)).toEqual(catalogue);
});
