import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { reloadSymbols } from '@/data/markets';
import { type Action, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { copyablePairs } from '../../../../sandbox/features/copying/leaders/Leader';
import {
  FOLLOWER,
  LEADER,
  startCopyingTestExchange,
} from '../../../../sandbox/features/copying/testing';
import { beginScenario } from '../../../../sandbox/scenarios';
import {
  type CopyTerms,
  capitalFlowQuery,
  closeCopyPositionAction,
  closedCopyPositionsQuery,
  copyStartTimeQuery,
  copyStateQuery,
  endCopyAction,
  endedCopiesResultQuery,
  fetchCopyPositions,
  hasNoOpenPositions,
  marginAccountOf,
  moveCopyMoneyAction,
  startCopyAction,
  updateCopyAction,
} from '.';
import { fetchCopySettings } from './copyDetailsQuery';
import { ENDED_COPIES_PATH } from './copyRecords';

const testExchange = await startCopyingTestExchange();
const { server, tradeAsLeader, sellAsLeader, startCopy, makeLeader } = testExchange;
afterAll(() => server.close());

const TERMS: CopyTerms = {
  leaderUid: LEADER,
  followAmount: '1000',
  followPairs: ['BTCUSDT', 'ETHUSDT'],
  cancelPairs: [],
  autoFollowNewPairs: false,
  takeProfitRatio: '50',
  stopLossRatio: '',
};

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  // Look-ups search the records for the time of the tap.
  testExchange.begin(Date.now());
  await connectTo(server);
  await signInTo(server);
  makeLeader();
});

const fetchFirstPosition = async () => {
  const [position] = await fetchCopyPositions(LEADER);
  if (!position) throw new Error('The copy has no open position');
  return position;
};

const spotBalance = () => testExchange.spotBalanceOf(FOLLOWER).toString();

test.each<[string, string, () => Promise<Action<unknown>>, string]>([
  ['start copying', 'follower/apply', async () => startCopyAction(TERMS, []), '11500.5'],
  [
    'change the terms of a copy',
    'follower/update',
    async () => {
      await startCopy('1000');
      return updateCopyAction({ ...TERMS, stopLossRatio: '7', followAmount: '5' }, []);
    },
    '11500.5',
  ],
  [
    'add money to a copy',
    'follower/update-follow-amount',
    async () => {
      await startCopy('1000');
      return moveCopyMoneyAction(LEADER, 'add', '250.5');
    },
    '11250',
  ],
  [
    'take money out of a copy',
    'follower/update-follow-amount',
    async () => {
      await startCopy('1000');
      return moveCopyMoneyAction(LEADER, 'reduce', '200');
    },
    '11700.5',
  ],
  [
    'stop copying',
    'follower/cancel',
    async () => {
      await startCopy('1000');
      return endCopyAction(LEADER);
    },
    '12500.5',
  ],
])(
  "finds out whether a request to %s went through if the response is missing, and doesn't send it again",
  async (request, path, prepare, expectedBalance) => {
    const action = await prepare();
    beginScenario(server.exchange(), 'lost answers', { path: `/follow/${path}` });
    expect(await sendOnce({ ...action, key: request })).toMatchObject({
      kind: 'placed',
      data: null,
    });
    expect(spotBalance()).toBe(expectedBalance);
  },
);

test('finds the change to "ALL" only once all contracts of the lead trader are copied', async () => {
  await startCopy('1000', { followPairs: ['BTCUSDT'] });
  const all = { ...TERMS, followPairs: ['ALL'], takeProfitRatio: '' };
  const change = updateCopyAction(all, copyablePairs(server.exchange()));
  expect(await change.lookUp.find?.(anyTime)).toBe(false);
  await sendOnce(change);
  expect(await change.lookUp.find?.(anyTime)).toBe(true);
});

test('closes a single copied position, and finds it closed if the response is missing', async () => {
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  const position = await fetchFirstPosition();
  const action = closeCopyPositionAction(LEADER, position, [position]);
  beginScenario(server.exchange(), 'lost answers', {
    path: '/futures/api/order/close_all_position',
  });
  expect(await sendOnce(action)).toMatchObject({ kind: 'placed', data: null });
  expect(await fetchCopyPositions(LEADER)).toEqual([]);
});

test.each([
  [{ count: 0, list: [{ side: 'BUY' }] }, false],
  [{ count: 1, list: [] }, true],
])(
  'uses the list, not its count, to see whether a copy has open positions: %j',
  async (data, expected) => {
    const path = '/follow/follower/contract/current/position';
    await server.request('sandbox/scenario', {
      name: 'default',
      responses: [{ path, code: '0', data }],
    });
    expect(await hasNoOpenPositions(LEADER)).toBe(expected);
  },
);

test("uses the lead trader's card if their profile doesn't say whether the user follows them", async () => {
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  const path = '/follow/leader/get-by-uid';
  const responses = [{ path, code: '0', data: { leaderApplyStatus: 1, status: 1 }, times: 9 }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  const state = () => new QueryClient().fetchQuery(copyStateQuery(LEADER));
  expect(await state()).toBe('running');
  beginScenario(server.exchange(), 'removed follower', {});
  expect(await state()).toBe('ending');
});

test('counts missing amounts of an ended copy as zero in the total', async () => {
  const leaderUid = LEADER;
  const list = [
    { leaderUid, totalPnl: '1,000.5', netPnl: '5' },
    { leaderUid, netPnl: -2 },
  ];
  const responses = [{ path: ENDED_COPIES_PATH, code: '0', data: { list, count: 2 } }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  const result = await new QueryClient().fetchQuery(endedCopiesResultQuery(LEADER));
  expect(result).toEqual({ realizedPnl: '0', unrealizedPnl: '0', totalPnl: '1000.5', netPnl: '3' });
});

test("finds the contract of a copied position by its symbol if the position doesn't name it", async () => {
  await reloadSymbols('future');
  const list = ['BTC-USDT', 'GONE-USDT'].map((symbol) => ({ positionId: 7, side: 'BUY', symbol }));
  const path = '/follow/follower/contract/current/position';
  const responses = [{ path, code: '0', data: { list, count: 2 } }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  const contracts = (await fetchCopyPositions(LEADER)).map(({ contractId }) => contractId);
  expect(contracts).toEqual([1, 0]);
});

test('backs a copied position only with the money of its copy', async () => {
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  const position = await fetchFirstPosition();
  expect(position).toMatchObject({
    symbol: 'BTCUSDT',
    marginCoin: 'USDT',
    positionVolume: '100',
    openAvgPrice: '60000',
    leverageLevel: 20,
  });
  const settings = await fetchCopySettings(LEADER);
  const isolated = { ...position, positionType: 'isolated', openAmount: '300' } as const;
  const balanceWith = (...positions: Parameters<typeof marginAccountOf>[1]) =>
    marginAccountOf(settings, positions).balance?.toString();
  expect(balanceWith(position)).toBe('999.7');
  expect(balanceWith(position, isolated)).toBe(new Decimal('999.7').minus(300).toString());
  expect(marginAccountOf(null, [position]).balance).toBeNull();
});

test('separates the records of an ended copy from those of the next one', async () => {
  const client = new QueryClient();
  const fetchStartTime = () => client.fetchQuery(copyStartTimeQuery(LEADER));
  const trade = async () => {
    await startCopy('1000');
    await tradeAsLeader(60_000, '1000');
    await sellAsLeader(60_000, '1000');
  };
  await trade();
  await sendOnce(endCopyAction(LEADER));
  expect(await fetchStartTime()).toBeNull();
  server.exchange().clock.advance(MINUTE);
  await trade();
  const startTime = await fetchStartTime();
  const countClosedPositions = async (time: number | null) => {
    const list = closedCopyPositionsQuery(LEADER, time);
    return list.select?.(await client.fetchInfiniteQuery(list)).length;
  };
  expect([await countClosedPositions(null), await countClosedPositions(startTime)]).toEqual([2, 1]);
  const moneyQuery = capitalFlowQuery(LEADER, startTime);
  const movements = moneyQuery.select?.(await client.fetchInfiniteQuery(moneyQuery));
  // The transfer back to the spot account, when the first copy ended.
  expect(movements?.[0]).toMatchObject({ senceType: 2, balance: '0' });
});
