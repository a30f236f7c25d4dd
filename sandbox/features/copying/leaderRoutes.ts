/*
 * Answers requests about lead traders: the totals of the home page, the sortable list, a profile,
 * positions, followers and performance curves. Handlers for a single trader mostly find them with
 * `leaderNamed` and check the requested period with `periodField`. `mayISee` then decides whether
 * figures the trader hides are included. The numbers come from the statistics helpers, and the
 * handlers shape them into response records, cutting lists into pages after sorting and counting.
 */
import { type Decimal, toDecimalOrZero } from '@/lib/decimal';
import { badParameter, integerField, optionalText, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { sumOf } from '../../ledger/sumOf';
import { DAY } from '../../markets/PricePath';
import { profileOf } from '../session';
import { avatarOf } from './avatarOf';
import { type Copy, copiesOf } from './Copy';
import { copyablePairs, type Leader, ownLeader, type Privacy } from './Leader';
import { endedPositions, leaderHistoryRecord, leaderPosition } from './positionRecords';
import { COPY_LIMITS } from './readCopy';
import {
  figuresSince,
  formerProfit,
  leaderStatistics,
  managedBy,
  performanceOf,
  profitRate,
  profitSum,
  tradePreference,
} from './statistics';
import { allLeaders, findLeader } from './traders';

/**
 * The periods a request may ask for, in days; `periodField` refuses any other number.
 */
const PERIODS = [7, 15, 30, 180];
const HISTORY_DAYS = 180;

function periodField(fields: Record<string, unknown>, name: string): number {
  const days = integerField(fields, name);
  if (!PERIODS.includes(days)) throw badParameter(name);
  return days;
}

/** Only he himself sees what he hides. */
const mayISee = ({ account }: SignedInCall, { uid, shows }: Leader, what: keyof Privacy) =>
  shows[what] || uid === account.uid;

/**
 * Compares the trader objects themselves, not their uids. An ended copy doesn't count as
 * following.
 */
const isFollowed = ({ exchange, account }: SignedInCall, leader: Leader) =>
  copiesOf(exchange, account).some((copy) => copy.leader === leader && copy.isRunning);

/**
 * Doesn't look at `isActive`; the refusal is only for a uid that `findLeader` can't resolve.
 */
function leaderNamed({ exchange }: SignedInCall, fields: Record<string, unknown>): Leader {
  const leader = findLeader(exchange, textField(fields, 'uid'));
  if (!leader) throw refusals.noLongerLeads();
  return leader;
}

export function homeBrief({ exchange }: SignedInCall) {
  // Traders who have stopped leading drop out of all three totals, including the shares they were
  // paid earlier.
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
  followCapitalMin: COPY_LIMITS.least,
  followCapitalMax: COPY_LIMITS.most,
});

/**
 * Maps the sort fields of requests to keys of `figuresOf`. A new column needs an entry here and a
 * figure there that is a `Decimal` or null.
 */
const SORTED_BY = {
  YIELD_RATE: 'rate',
  WIN_RATE: 'winRate',
  DRAWDOWN: 'drawdown',
  AUM: 'aum',
  FOLLOWER_COUNT: 'followers',
} as const;

/** What a list is sorted by. What is hidden comes last, wherever it would stand. */
function figuresOf(call: SignedInCall, leader: Leader, days: number) {
  // Computed once, and its `since` is passed on for the win rate, so that all figures cover the
  // same period.
  const performance = performanceOf(leader, days);
  // The follower count becomes a `Decimal` so that one comparison function fits every column.
  return {
    leader,
    profit: profitSum(performance),
    rate: profitRate(performance),
    drawdown: performance.drawdown,
    winRate: figuresSince(leader, performance.since).winRate,
    aum: mayISee(call, leader, 'aum') ? managedBy(leader) : null,
    followers: toDecimalOrZero(leader.followerCount),
  };
}

export function leaderList(call: SignedInCall) {
  const { exchange, body } = call;
  const column = textField(body, 'sortField');
  const order = textField(body, 'sortOrder');
  if (!(column in SORTED_BY)) throw badParameter('sortField');
  if (order !== 'ASC' && order !== 'DESC') throw badParameter('sortOrder');
  const figure = SORTED_BY[column as keyof typeof SORTED_BY];
  const days = periodField(body, 'period');
  const compare = (one: Decimal | null, other: Decimal | null) => {
    // Handles hidden values before the direction is considered, so they come last in both orders.
    // A null against a number gives 1 - 0 = 1, which places it behind; two nulls give 0 and keep
    // their order. A `Decimal` of zero is an object and therefore doesn't count as hidden.
    if (!one || !other) return Number(!one) - Number(!other);
    return order === 'ASC' ? one.cmp(other) : other.cmp(one);
  };
  // Figures are needed for all active traders, not just for one page, because the sorting comes
  // before the paging.
  const leaders = allLeaders(exchange)
    .filter(({ isActive }) => isActive)
    .map((leader) => figuresOf(call, leader, days))
    .toSorted((one, other) => compare(one[figure], other[figure]));
  // The names with `30d` stay the same for every period: with `period` 7 they hold the figures of
  // 7 days. A hidden `aum` is left out of the record altogether instead of being sent as null.
  return {
    total: leaders.length,
    list: readPage(body)
      .of(leaders)
      .map(({ leader, profit, rate, drawdown, winRate, aum }) => ({
        uid: leader.uid,
        nickName: leader.profile.nickName,
        avatar: avatarOf(call, leader),
        intro: leader.profile.intro,
        currentFollowers: leader.followerCount,
        maxFollowers: leader.maxFollowers,
        isFull: leader.isFull,
        isFollowed: isFollowed(call, leader),
        profit30d: profit.toNumber(),
        yieldRate30d: rate.toNumber(),
        ...(aum && { aum: aum.toString() }),
        maxDrawdown30d: drawdown.toString(),
        winRate: winRate.toString(),
      })),
  };
}

/**
 * The response carries switches as 1 or 0.
 */
const flag = (value: boolean) => Number(value);

/** Without a uid the caller's own; null for who has never asked to lead. */
export function leaderProfile(call: SignedInCall) {
  const { exchange, account, body } = call;
  const uid = optionalText(body, 'uid');
  const leader = uid ? findLeader(exchange, uid) : ownLeader(exchange, account);
  const isOwn = leader?.uid === account.uid;
  // The caller's own entry is returned even if `since` is still null, for example to show the
  // state of an application. For anyone else such a trader looks the same as an unknown one.
  if (!leader || (!isOwn && leader.since === null)) return null;
  const { profile, shows, pairs } = leader;
  // `ALL` is sent only while the trader's pairs cover every copyable pair. A single pair that
  // isn't covered turns the answer into an explicit list.
  const leadsAll = copyablePairs(exchange).every((pair) => pairs.includes(pair));
  return {
    uid: leader.uid,
    nickName: profile.nickName,
    avatar: avatarOf(call, leader),
    intro: profile.intro,
    leaderDays: leader.days,
    followers: leader.followerCount,
    maxFollowers: leader.maxFollowers,
    profitShareRatio: String(leader.profitShare),
    status: flag(leader.isActive),
    leaderApplyStatus: leader.application,
    ...(isOwn && leader.newProfile && { updateApplyStatus: leader.newProfile.review }),
    enableFollowers: flag(shows.followers),
    enableAum: flag(shows.aum),
    enablePositionSize: flag(shows.positionSize),
    minSmartFollowAmount: leader.minAmount,
    enableContractOrder: flag(leader.leadsOrders),
    orderPairs: leadsAll ? ['ALL'] : pairs,
    autoFollowNewPairs: flag(leader.leadsNew),
    isFollowed: isFollowed(call, leader),
    followMode: 'SMART_MODE',
  };
}

export function leaderPositions(call: SignedInCall) {
  const leader = leaderNamed(call, call.body);
  const positions = leader.desk.positions.toReversed();
  // Hiding affects only the size within each record; the positions and their number are listed
  // either way.
  const showsSize = mayISee(call, leader, 'positionSize');
  return {
    total: positions.length,
    list: readPage(call.body)
      .of(positions)
      .map((position) => leaderPosition(leader, position, showsSize)),
  };
}

export function leaderHistory(call: SignedInCall) {
  const leader = leaderNamed(call, call.body);
  // Not reversed here, unlike the open positions: the order is the one `endedPositions` returns.
  const positions = endedPositions(leader.desk);
  const showsSize = mayISee(call, leader, 'positionSize');
  return {
    total: positions.length,
    list: readPage(call.body)
      .of(positions)
      .map((position) => leaderHistoryRecord(position, showsSize)),
  };
}

/** How a follower is shown to the lead trader. */
export const followerFace = ({ follower, leader: { exchange } }: Copy) => {
  const { nickName, avatarUrl } = profileOf(exchange, follower);
  // The avatar falls back to an empty text unless the profile holds a string.
  return { uid: follower.uid, nickName, avatar: typeof avatarUrl === 'string' ? avatarUrl : '' };
};

/** Who has earned most comes first. */
export function leaderFollowers(call: SignedInCall) {
  const { exchange, body } = call;
  const leader = leaderNamed(call, body);
  // With hidden followers the caller still learns how many there are, but gets no names.
  if (!mayISee(call, leader, 'followers')) return { total: leader.followerCount, list: [] };
  // Needed only for the entries of `formerFollowers`, whose profit is derived from the trader's
  // performance over this span.
  const performance = performanceOf(leader, HISTORY_DAYS);
  // The profit is what remains after the trader's share: 100 realised plus 20 unrealised minus a
  // share of 10 gives 110.
  const copies = leader.runningCopies().map((copy) => ({
    ...followerFace(copy),
    since: copy.startedAt,
    principal: copy.principal,
    profit: copy.realised.plus(copy.unrealised).minus(copy.profitShare),
  }));
  // Adds the entries that have no end date. Their fields are brought into the shape of the real
  // copies, so both can be sorted together; the values after the spread replace those of the
  // entry.
  const former = leader.formerFollowers
    .filter(({ until }) => until === null)
    .map((one) => ({
      ...one,
      avatar: '',
      principal: toDecimalOrZero(one.principal),
      profit: formerProfit(leader, one, performance),
    }));
  const followers = [...copies, ...former].toSorted((one, other) => other.profit.cmp(one.profit));
  // Only full days count in `followDays`: a day and a half gives 1.
  return {
    total: followers.length,
    list: readPage(body, { usualSize: 20 })
      .of(followers)
      .map(({ uid, nickName, avatar, since, principal, profit }) => ({
        uid,
        nickName,
        avatar,
        cumulativeFollowProfit: profit.toString(),
        cumulativeFollowPrincipal: principal.toString(),
        followDays: Math.floor((exchange.now() - since) / DAY),
      })),
  };
}

export const profitCurve = (call: SignedInCall) => {
  // The `date` parameter holds a number of days, not a date. `dates` and `profits` run in
  // parallel, so the same index gives the day and its amount.
  const { dates, profits } = performanceOf(
    leaderNamed(call, call.query),
    periodField(call.query, 'date'),
  );
  return {
    profitAmount: dates.map((date, index) => ({ date, profitAmount: String(profits[index]) })),
  };
};

/**
 * Works like `profitCurve`, but pairs the days with the rates.
 */
export const rateCurve = (call: SignedInCall) => {
  const { dates, rates } = performanceOf(
    leaderNamed(call, call.query),
    periodField(call.query, 'date'),
  );
  return { yieldRate: dates.map((date, index) => ({ date, yieldRate: String(rates[index]) })) };
};

export function statistics(call: SignedInCall) {
  const leader = leaderNamed(call, call.query);
  // The flag is handed on, so `leaderStatistics` has to respect it when it builds the figures.
  const showsAum = mayISee(call, leader, 'aum');
  return leaderStatistics(leader, periodField(call.query, 'date'), showsAum);
}

export const preference = (call: SignedInCall) => ({
  list: tradePreference(leaderNamed(call, call.query), periodField(call.query, 'date')),
});
