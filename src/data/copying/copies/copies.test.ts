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
import { FOLLOWER, LEADER, startCopyingDay } from '../../../../sandbox/features/copying/testing';
import { beginScenario } from '../../../../sandbox/scenarios';
import {
  askCopyPositions,
  type CopyTerms,
  capitalFlow,
  changingTerms,
  closingCopied,
  copyHistoryPositions,
  copyState,
  endedResult,
  endingCopy,
  holdsNothing,
  marginAccountOf,
  movingCopyMoney,
  presentCopyBegan,
  startingCopy,
} from '.';
import { askCopySettings } from './copyDetails';
import { ENDED_COPIES } from './copyRecords';

const day = await startCopyingDay();
const { server, lead, sell, copy, letLead } = day;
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
  // Records are looked for by the time of the tap.
  day.begin(Date.now());
  await connectTo(server);
  await signInTo(server);
  letLead();
});

const heldNow = async () => {
  const [position] = await askCopyPositions(LEADER);
  if (!position) throw new Error('nothing is copied');
  return position;
};

const spot = () => day.spotOf(FOLLOWER).toString();

test.each<[string, string, () => Promise<Action<unknown>>, string]>([
  ['a start', 'follower/apply', async () => startingCopy(TERMS, []), '11500.5'],
  [
    'new terms',
    'follower/update',
    async () => {
      await copy('1000');
      return changingTerms({ ...TERMS, stopLossRatio: '7', followAmount: '5' }, []);
    },
    '11500.5',
  ],
  [
    'more money',
    'follower/update-follow-amount',
    async () => {
      await copy('1000');
      return movingCopyMoney(LEADER, 'add', '250.5');
    },
    '11250',
  ],
  [
    'less money',
    'follower/update-follow-amount',
    async () => {
      await copy('1000');
      return movingCopyMoney(LEADER, 'reduce', '200');
    },
    '11700.5',
  ],
  [
    'an end',
    'follower/cancel',
    async () => {
      await copy('1000');
      return endingCopy(LEADER);
    },
    '12500.5',
  ],
])(
  'a lost answer to %s is looked up, and nothing is sent again',
  async (_, path, prepare, left) => {
    const action = await prepare();
    beginScenario(server.exchange(), 'lost answers', { path: `/follow/${path}` });
    expect(await sendOnce({ ...action, key: left + path })).toMatchObject({
      kind: 'placed',
      data: null,
    });
    expect(spot()).toBe(left);
  },
);

test('"ALL" is done once the copy follows all that is led, and not before', async () => {
  await copy('1000', { followPairs: ['BTCUSDT'] });
  const all = { ...TERMS, followPairs: ['ALL'], takeProfitRatio: '' };
  const change = changingTerms(all, copyablePairs(server.exchange()));
  expect(await change.find.find?.(anyTime)).toBe(false);
  await sendOnce(change);
  expect(await change.find.find?.(anyTime)).toBe(true);
});

test('one copied position is closed, and found closed where the answer was lost', async () => {
  await copy('1000');
  await lead(60_000, '1000');
  const position = await heldNow();
  const action = closingCopied(LEADER, position, [position]);
  beginScenario(server.exchange(), 'lost answers', {
    path: '/futures/api/order/close_all_position',
  });
  expect(await sendOnce(action)).toMatchObject({ kind: 'placed', data: null });
  expect(await askCopyPositions(LEADER)).toEqual([]);
});

test.each([
  [{ count: 0, list: [{ side: 'BUY' }] }, false],
  [{ count: 1, list: [] }, true],
])('whether ending a copy sells nothing is told by the list of %j', async (data, isSo) => {
  const path = '/follow/follower/contract/current/position';
  await server.ask('sandbox/scenario', { name: 'default', answers: [{ path, code: '0', data }] });
  expect(await holdsNothing(LEADER)).toBe(isSo);
});

test('where his profile doesn’t say whether a lead trader is followed, his card does', async () => {
  await copy('1000');
  await lead(60_000, '1000');
  const path = '/follow/leader/get-by-uid';
  const answers = [{ path, code: '0', data: { leaderApplyStatus: 1, status: 1 }, times: 9 }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  const state = () => new QueryClient().fetchQuery(copyState(LEADER));
  expect(await state()).toBe('running');
  beginScenario(server.exchange(), 'removed follower', {});
  expect(await state()).toBe('ending');
});

test('what is missing of an ended copy is 0 in the sum of them', async () => {
  const leaderUid = LEADER;
  const list = [
    { leaderUid, totalPnl: '1,000.5', netPnl: '5' },
    { leaderUid, netPnl: -2 },
  ];
  const answers = [{ path: ENDED_COPIES, code: '0', data: { list, count: 2 } }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  const result = await new QueryClient().fetchQuery(endedResult(LEADER));
  expect(result).toEqual({ realizedPnl: '0', unrealizedPnl: '0', totalPnl: '1000.5', netPnl: '3' });
});

test('a copied position that doesn’t name its contract has that of its symbol, if there is one', async () => {
  await reloadSymbols('future');
  const list = ['BTC-USDT', 'GONE-USDT'].map((symbol) => ({ positionId: 7, side: 'BUY', symbol }));
  const path = '/follow/follower/contract/current/position';
  const answers = [{ path, code: '0', data: { list, count: 2 } }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  const contracts = (await askCopyPositions(LEADER)).map(({ contractId }) => contractId);
  expect(contracts).toEqual([1, 0]);
});

test('a copied position stands on the money of its copy alone', async () => {
  await copy('1000');
  await lead(60_000, '1000');
  const position = await heldNow();
  expect(position).toMatchObject({
    symbol: 'BTCUSDT',
    marginCoin: 'USDT',
    positionVolume: '100',
    openAvgPrice: '60000',
    leverageLevel: 20,
  });
  const settings = await askCopySettings(LEADER);
  const isolated = { ...position, positionType: 'isolated', openAmount: '300' } as const;
  const balanceWith = (...positions: Parameters<typeof marginAccountOf>[1]) =>
    marginAccountOf(settings, positions).balance?.toString();
  expect(balanceWith(position)).toBe('999.7');
  expect(balanceWith(position, isolated)).toBe(new Decimal('999.7').minus(300).toString());
  expect(marginAccountOf(null, [position]).balance).toBeNull();
});

test('an ended copy keeps its records apart from those of the next one', async () => {
  const client = new QueryClient();
  const began = () => client.fetchQuery(presentCopyBegan(LEADER));
  const trade = async () => {
    await copy('1000');
    await lead(60_000, '1000');
    await sell(60_000, '1000');
  };
  await trade();
  await sendOnce(endingCopy(LEADER));
  expect(await began()).toBeNull();
  server.exchange().clock.moveOn(MINUTE);
  await trade();
  const before = await began();
  const closed = async (time: number | null) => {
    const list = copyHistoryPositions(LEADER, time);
    return list.select?.(await client.fetchInfiniteQuery(list)).length;
  };
  expect([await closed(null), await closed(before)]).toEqual([2, 1]);
  const money = capitalFlow(LEADER, before);
  const moved = money.select?.(await client.fetchInfiniteQuery(money));
  expect(moved?.[0]).toMatchObject({ senceType: 2, balance: '0' });
});
