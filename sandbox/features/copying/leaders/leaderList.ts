/*
 * Builds the overview of copy trading and the sortable list of lead traders. Both start from
 * `allLeaders`, which creates the simulated traders if necessary, and keep only the active ones.
 * For the list, `figuresOf` calculates each trader's figures for the requested period, which are
 * then sorted and cut into pages.
 */
import { type Decimal, toDecimalOrZero } from '@/lib/decimal';
import { badParameter, textField } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import { sumOf } from '../../../ledger/sumOf';
import { COPY_LIMITS } from '../copies/readCopy';
import type { Leader } from './Leader';
import { leaderAvatarUrlOf } from './leaderAvatarUrlOf';
import { canSeeFigure, isFollowedByUser, periodField } from './leaderVisibility';
import { allLeaders } from './simulatedTraders';
import {
  managedFundsOf,
  performanceOf,
  profitRate,
  profitSum,
  tradeStatisticsSince,
} from './statistics';

export function copyingSummary({ exchange }: SignedInCall) {
  // Former traders drop out here, and with them the shares they were paid. Ended copies of active
  // traders still count, and a user who copies two traders counts as two followers.
  const leaders = allLeaders(exchange).filter(({ isActive }) => isActive);
  return {
    leaderCount: leaders.length,
    followerCount: leaders.reduce((sum, { followerCount }) => sum + followerCount, 0),
    totalProfitShare: sumOf(
      leaders.flatMap(({ copies }) => copies),
      ({ paidShare }) => paidShare,
    ).toString(),
    updateTime: exchange.now(),
  };
}

export const copyLimits = () => ({
  followCapitalMin: COPY_LIMITS.min.toString(),
  followCapitalMax: COPY_LIMITS.max.toString(),
});

/**
 * Maps the sort fields of the request to properties of the result of `figuresOf`. The names on the
 * right must match those properties.
 */
const FIGURE_BY_SORT_FIELD = {
  YIELD_RATE: 'rate',
  WIN_RATE: 'winRate',
  DRAWDOWN: 'drawdown',
  AUM: 'aum',
  FOLLOWER_COUNT: 'followers',
} as const;

/**
 * Returns the figures that the list shows or is sorted by. Hidden figures are null, and sort last
 * in either direction.
 */
function figuresOf(call: SignedInCall, leader: Leader, days: number) {
  const performance = performanceOf(leader, days);
  return {
    leader,
    profit: profitSum(performance),
    rate: profitRate(performance),
    drawdown: performance.drawdown,
    winRate: tradeStatisticsSince(leader, performance.since).winRate,
    aum: canSeeFigure(call, leader, 'aum') ? managedFundsOf(leader) : null,
    followers: toDecimalOrZero(leader.followerCount),
  };
}

export function leaderList(call: SignedInCall) {
  const { exchange, body } = call;
  const column = textField(body, 'sortField');
  const order = textField(body, 'sortOrder');
  if (!(column in FIGURE_BY_SORT_FIELD)) throw badParameter('sortField');
  if (order !== 'ASC' && order !== 'DESC') throw badParameter('sortOrder');
  const figure = FIGURE_BY_SORT_FIELD[column as keyof typeof FIGURE_BY_SORT_FIELD];
  const days = periodField(body, 'period');
  const compare = (one: Decimal | null, other: Decimal | null) => {
    // Comes before the check of the direction, so that null sorts last both ways: null against a
    // number gives 1 - 0 = 1, two nulls give 0.
    if (!one || !other) return Number(!one) - Number(!other);
    return order === 'ASC' ? one.cmp(other) : other.cmp(one);
  };
  // The figures of all active traders are needed before the first page can be cut.
  const leaders = allLeaders(exchange)
    .filter(({ isActive }) => isActive)
    .map((leader) => figuresOf(call, leader, days))
    .toSorted((one, other) => compare(one[figure], other[figure]));
  // The names ending in `30d` are fixed, but the values cover the requested period, such as 7
  // days. Hidden funds are left out, while funds of zero are sent, as a decimal object is truthy.
  return {
    total: leaders.length,
    list: readPage(body)
      .of(leaders)
      .map(({ leader, profit, rate, drawdown, winRate, aum }) => ({
        uid: leader.uid,
        nickName: leader.profile.nickName,
        avatar: leaderAvatarUrlOf(call, leader),
        intro: leader.profile.intro,
        currentFollowers: leader.followerCount,
        maxFollowers: leader.maxFollowers,
        isFull: leader.isFull,
        isFollowed: isFollowedByUser(call, leader),
        profit30d: profit.toNumber(),
        yieldRate30d: rate.toNumber(),
        ...(aum && { aum: aum.toString() }),
        maxDrawdown30d: drawdown.toString(),
        winRate: winRate.toString(),
      })),
  };
}
