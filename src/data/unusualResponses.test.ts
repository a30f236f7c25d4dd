import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createQueryClient } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { currentSession } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import { copyResultQuery } from './copying/copies';
import { leaderStatisticsQuery, yieldCurveQuery } from './copying/leaders';
import { sharesOfMonthQuery } from './copying/leading';
import { earnQueries } from './earn/queries';
import { entryCatalogueQuery } from './quickEntries/entryQueries';
import {
  fetchQuickWithdrawalSettings,
  quickWithdrawalSettingsQuery,
  withdrawalCostsQuery,
} from './withdrawals';

let server: TestExchange;

beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

const respondWith = (path: string, data: unknown) =>
  server.request('sandbox/scenario', {
    name: 'default',
    responses: [{ path: `/${path}`, code: '0', data }],
  });

const STATISTICS = 'follow/statistics/leader';
const client = createQueryClient();

test.each<[string, string, unknown, () => Promise<unknown>, unknown]>([
  [
    'reads quick withdrawal as turned off if it was never set up',
    'web/api/v1/withdraw/config/get_fast_withdraw',
    null,
    () => client.fetchQuery(quickWithdrawalSettingsQuery),
    { isOn: false, choices: [] },
  ],
  [
    'reads a limit of 0 for quick withdrawals as no limit',
    'web/api/v1/withdraw/config/get_fast_withdraw',
    { fastWithdrawSwitch: 1, withdrawValuationPerTimeLimit: '0' },
    fetchQuickWithdrawalSettings,
    { isOn: true, perWithdrawal: null },
  ],
  [
    'returns an unknown profit for a user who copies no lead trader',
    'follow/follower/brief',
    null,
    () => client.fetchQuery(copyResultQuery()),
    { netPnl: null },
  ],
  [
    'adds the requested ID to an earn product that the exchange sends without one',
    'api/earn/product/detail',
    { coin: 'USDT' },
    () => client.fetchQuery(earnQueries.product('1001')),
    { productId: '1001', coin: 'USDT' },
  ],
  [
    'reads a withdrawal limit with thousands separators',
    'spot/api/cost/GetcostV3',
    { withdraw_max: '1,000,000' },
    () => client.fetchQuery(withdrawalCostsQuery('USDT')),
    { withdraw_max: '1000000' },
  ],
  [
    'reads points of a yield curve without a valid number or a date',
    `${STATISTICS}/yield/rate`,
    { yieldRate: [{ date: '2026-01-01', yieldRate: 'NaN' }, { yieldRate: '5' }] },
    () => client.fetchQuery(yieldCurveQuery('7', 7)),
    [{ value: '0' }, { value: '5' }],
  ],
  [
    'reads an invalid yield as 0, and an invalid win rate as unknown',
    `${STATISTICS}/data`,
    { totalYieldRate: 'NaN', winRate: 'NaN' },
    () => client.fetchQuery(leaderStatisticsQuery('7', 7)),
    { totalYieldRate: '0', winRate: null },
  ],
  [
    'reads a missing yield as unknown',
    `${STATISTICS}/data`,
    { winRate: '5' },
    () => client.fetchQuery(leaderStatisticsQuery('7', 30)),
    { totalYieldRate: null },
  ],
  [
    'reads a month without profit shares, even if its days are listed',
    'follow/leader/profit/share/history',
    { data: { '2026-05-01': null, '2026-05-02': '' } },
    () => client.fetchQuery(sharesOfMonthQuery('2026-05')),
    { totalProfit: '0', data: { '2026-05-01': null } },
  ],
])('%s', async (_, path, data, load, expected) => {
  await respondWith(path, data);
  expect(await load()).toMatchObject(expected as object);
});

test("returns the user's last shortcuts if the exchange sends none, or null if there are no earlier ones", async () => {
  const path = 'operations/api/app_kingkong/user/catalog';
  const { uid } = currentSession();
  const query = { ...entryCatalogueQuery(uid ?? '', 'en-US'), staleTime: 0 };
  const load = async (data: unknown) => {
    await respondWith(path, data);
    return client.fetchQuery(query);
  };
  expect(await load(null)).toBeNull();
  const catalogue = { selected: { items: [3] } };
  await load(catalogue);
  expect(await load(null)).toEqual(catalogue);
});
