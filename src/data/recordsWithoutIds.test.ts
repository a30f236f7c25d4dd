import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createQueryClient } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import { leaderFollowers } from './copying/leaders';
import { leaderHistoryPositions } from './copying/leaders/leaderPositions';
import { pendingShares } from './copying/leading';
import { fetchPositions } from './earn/queries';
import type { PagedQuery } from './paging';
import { fetchTasks } from './rewards/fetchTasks';

let server: TestExchange;

beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

/** As a page lists them: what has the same key is there once. */
async function listed<Item>(query: PagedQuery<Item, number>) {
  const data = await createQueryClient().fetchInfiniteQuery(query);
  return query.select?.(data as Parameters<NonNullable<typeof query.select>>[0]) ?? [];
}

test.each<[string, string, object, () => Promise<readonly unknown[]>]>([
  ['earn positions', 'api/earn/position/list', { totalAmount: '5' }, fetchPositions],
  ['reward tasks', 'benefit/task/list', { taskName: 'Trade' }, () => fetchTasks('daily')],
  [
    'followers',
    'follow/leader/followers',
    { nickName: 'Ann', followDays: 1 },
    () => listed(leaderFollowers('1')),
  ],
  [
    'profit shares',
    'follow/leader/profit/share/pending',
    { nickName: 'Ann', followDays: 1 },
    () => listed(pendingShares),
  ],
  [
    'closed positions of a lead trader',
    'follow/leader/history/position',
    { contractOtherName: 'BTCUSDT' },
    () => listed(leaderHistoryPositions('1')),
  ],
])('%s are listed one by one without ids', async (_, path, record, ask) => {
  const records = [record, record];
  const data = path.startsWith('follow') ? { list: records, total: 2 } : records;
  const answers = [{ path: `/${path}`, code: '0', data }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  expect(await ask()).toHaveLength(2);
});
