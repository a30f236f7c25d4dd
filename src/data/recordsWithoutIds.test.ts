/*
 * Checks that equal records both stay in their list when no ID tells them apart. Each case makes
 * the test exchange answer one path with the same record twice, loads it through the app's own
 * query or fetch function, and expects two results. All cases share one server, which is started
 * and signed in to before the first of them.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createQueryClient } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import { capitalFlowQuery } from './copying/copies';
import { leaderFollowersQuery } from './copying/leaders';
import { closedLeaderPositionsQuery } from './copying/leaders/leaderPositionsQuery';
import { pendingSharesQuery } from './copying/leading';
import { fetchPositions } from './earn/queries';
import { triggerOrderHistoryQuery } from './futures/orders';
import { bonusUsesQuery, positionHistoryQuery } from './futures/records';
import type { PagedQuery } from './paging';
import { defaultPaymentFilter, paymentsQuery } from './records/payments';
import { fetchTasks } from './rewards/fetchTasks';
import { spotFillsQuery } from './spot';

let server: TestExchange;

beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // The server must run first, because connecting and signing in both need it.
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

/**
 * Sets what the server answers for one path. Callers leave out the leading slash, which is added
 * here.
 */
const respondWith = (path: string, data: unknown) =>
  server.request('sandbox/scenario', {
    name: 'default',
    responses: [{ path: `/${path}`, code: '0', data }],
  });

/** Returns the records as a page lists them. */
async function fetchListed<Item extends object>(query: PagedQuery<Item>) {
  // A new client for each call keeps cached pages of one case out of the next.
  // `fetchInfiniteQuery` returns the raw pages without applying `select`, so that is done below.
  const data = await createQueryClient().fetchInfiniteQuery(query);
  // A query without `select` gives an empty list, which fails the length check instead of passing
  // unnoticed.
  return query.select?.(data as Parameters<NonNullable<typeof query.select>>[0]) ?? [];
}

// These records carry neither an ID nor a time, so two of them differ only in their position.
test.each<[string, string, object, () => Promise<readonly unknown[]>]>([
  ['earn positions', 'api/earn/position/list', { totalAmount: '5' }, fetchPositions],
  ['reward tasks', 'benefit/task/list', { taskName: 'Trade' }, () => fetchTasks('daily')],
  [
    'followers',
    'follow/leader/followers',
    { nickName: 'Ann', followDays: 1 },
    () => fetchListed(leaderFollowersQuery('1')),
  ],
  [
    'profit shares',
    'follow/leader/profit/share/pending',
    { nickName: 'Ann', followDays: 1 },
    () => fetchListed(pendingSharesQuery),
  ],
  [
    'closed positions of a lead trader',
    'follow/leader/history/position',
    { contractOtherName: 'BTCUSDT' },
    () => fetchListed(closedLeaderPositionsQuery('1')),
  ],
])('lists %s separately if they have no IDs', async (_, path, record, load) => {
  const records = [record, record];
  // The `follow` paths answer with an object that holds the list and its total, the other two with
  // a bare array.
  await respondWith(path, path.startsWith('follow') ? { list: records, total: 2 } : records);
  expect(await load()).toHaveLength(2);
});

/**
 * Shared by the cases below, so that their two records have the same times as well.
 */
const times = { ctime: 1_767_000_000_000, mtime: 1_767_000_000_000 };
/**
 * A function, so that the date range is computed when a case runs, after the server is connected,
 * and not while the table is built. `as const` keeps 'deposit' and 'chain' as literal types, which
 * the request requires.
 */
const depositFilter = () =>
  ({ ...defaultPaymentFilter(), direction: 'deposit', channel: 'chain' }) as const;

// The third column names the field that holds the list. Some records do have an ID, but one that
// doesn't distinguish them: both closed parts have 7, and both fills have 0.
test.each<[string, string, string, object, () => Promise<readonly unknown[]>]>([
  [
    'deposits of the same amount',
    'spot/api/record/new_deposit_list',
    'financeList',
    { symbol: 'BTC', amount: '1', createdAtTime: 1_767_000_000 },
    () => fetchListed(paymentsQuery(depositFilter())),
  ],
  [
    'deductions of a bonus',
    'futures/api/api/bonus/get_deduction_summary',
    'list',
    { couponId: 7, amountDeducted: '1', createdAt: 1_767_000_000_000 },
    () => fetchListed(bonusUsesQuery),
  ],
  [
    'closed parts of a position',
    'futures/api/position/history_position_list',
    'positionList',
    { id: 7, contractOtherName: 'BTCUSDT', ...times },
    () => fetchListed(positionHistoryQuery({})),
  ],
  [
    'fees of a copy',
    'follow/follower/contract/capital/flow',
    'list',
    { timestamp: 1_767_000_000_000, senceType: 3, changeAmount: '-0.1' },
    () => fetchListed(capitalFlowQuery('1')),
  ],
  [
    'fills with the ID 0',
    'spot/api/trade/new',
    'orderList',
    { id: 0, baseCoin: 'BTC', price: '1', volume: '1', trendSide: 'BUY', ...times },
    () => fetchListed(spotFillsQuery()),
  ],
  [
    'finished trigger orders without a type',
    'futures/api/order/history_trigger_order_list',
    'trigOrderList',
    { symbol: 'BTC-USDT', status: 4, ...times },
    () => fetchListed(triggerOrderHistoryQuery('plans')),
  ],
])('lists %s separately, even if they have the same time', async (_, path, name, record, load) => {
  // Sends no total here, so the queries have to list both records without one.
  await respondWith(path, { [name]: [record, record] });
  expect(await load()).toHaveLength(2);
});
