/*
 * Answers requests about a single lead trader: profile, positions, followers, curves and
 * statistics. Apart from `leaderProfile`, the handlers get their trader from
 * `findRequestedLeader`, which throws when there is nobody to show. Lists and profile read their
 * fields from the body, curves and statistics from the query. What the trader hides is decided per
 * viewer through `canSeeFigure`, and the functions that build the records then leave it out.
 */
import { DAY } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { optionalText, textField } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { profileOf } from '../../session';
import type { Copy } from '../copies/Copy';
import {
  leaderHistoryPositionRecord,
  leaderPositionRecord,
  positionsWithClosings,
} from '../positionRecords';
import { copyablePairs, type Leader, leaderByAccount } from './Leader';
import { leaderAvatarUrlOf } from './leaderAvatarUrlOf';
import { canSeeFigure, isFollowedByUser, periodField } from './leaderVisibility';
import { findLeader } from './simulatedTraders';
import {
  leaderStatistics,
  performanceOf,
  simulatedFollowerProfit,
  tradePreference,
} from './statistics';

/**
 * Simulated followers join at most 0.95 × 180 = 171 days before they are created, so their first
 * day lies inside this window at that time. `simulatedFollowerProfit` counts a date outside it as
 * a return of 0.
 */
const HISTORY_DAYS = 180;

/**
 * Refuses an unknown UID and another user's unaccepted application in the same way. Former lead
 * traders stay visible because `since` is never cleared here, and applicants can see themselves.
 */
function findRequestedLeader(
  { exchange, account }: SignedInCall,
  fields: Record<string, unknown>,
): Leader {
  const leader = findLeader(exchange, textField(fields, 'uid'));
  // The compiler narrows `leader` through this alias only while both are constants. The return
  // below relies on that.
  const isVisible = leader && (leader.since !== null || leader.uid === account.uid);
  if (!isVisible) throw refusals.noLongerLeads();
  return leader;
}

const toFlag = (value: boolean) => Number(value);

/** Without `uid`, returns the user's own profile, or null if they have never applied to lead. */
export function leaderProfile(call: SignedInCall) {
  const { exchange, account, body } = call;
  const uid = optionalText(body, 'uid');
  // An empty UID counts as none. Only the lookup by UID can create the simulated traders.
  const leader = uid ? findLeader(exchange, uid) : leaderByAccount(exchange, account);
  const isOwn = leader?.uid === account.uid;
  // Another user's pending application gives null, just like an unknown UID, whereas the other
  // handlers throw.
  if (!leader || (!isOwn && leader.since === null)) return null;
  const { profile, shows, pairs } = leader;
  // Compared with the pairs listed now, so a new pair that is missing from `pairs` turns 'ALL'
  // back into a list of symbols.
  const leadsAllPairs = copyablePairs(exchange).every((pair) => pairs.includes(pair));
  // Only the owner learns that a changed profile is under review. Everybody, including the owner,
  // gets the current profile here.
  return {
    uid: leader.uid,
    nickName: profile.nickName,
    avatar: leaderAvatarUrlOf(call, leader),
    intro: profile.intro,
    leaderDays: leader.days,
    followers: leader.followerCount,
    maxFollowers: leader.maxFollowers,
    profitShareRatio: String(leader.profitShare),
    status: toFlag(leader.isActive),
    leaderApplyStatus: leader.application,
    ...(isOwn && leader.newProfile && { updateApplyStatus: leader.newProfile.review }),
    enableFollowers: toFlag(shows.followers),
    enableAum: toFlag(shows.aum),
    enablePositionSize: toFlag(shows.positionSize),
    minSmartFollowAmount: leader.minAmount,
    enableContractOrder: toFlag(leader.allowsCopying),
    orderPairs: leadsAllPairs ? ['ALL'] : pairs,
    autoFollowNewPairs: toFlag(leader.leadsNewPairs),
    isFollowed: isFollowedByUser(call, leader),
    followMode: 'SMART_MODE',
  };
}

export function leaderPositions(call: SignedInCall) {
  const leader = findRequestedLeader(call, call.body);
  // Reverses a copy, as the account's own array must keep its order.
  const positions = leader.futuresAccount.positions.toReversed();
  const showsSize = canSeeFigure(call, leader, 'positionSize');
  return {
    total: positions.length,
    list: readPage(call.body)
      .of(positions)
      .map((position) => leaderPositionRecord(leader, position, showsSize)),
  };
}

export function leaderPositionHistory(call: SignedInCall) {
  const leader = findRequestedLeader(call, call.body);
  // The order is the one that `positionsWithClosings` returns. The total is counted before paging.
  const positions = positionsWithClosings(leader.futuresAccount);
  const showsSize = canSeeFigure(call, leader, 'positionSize');
  return {
    total: positions.length,
    list: readPage(call.body)
      .of(positions)
      .map((position) => leaderHistoryPositionRecord(position, showsSize)),
  };
}

/** Returns a follower's public data, for the lists of the lead trader. */
export const followerProfile = ({ follower, leader: { exchange } }: Copy) => {
  const { nickName, avatarUrl } = profileOf(exchange, follower);
  return { uid: follower.uid, nickName, avatar: typeof avatarUrl === 'string' ? avatarUrl : '' };
};

/** Sorted by profit, highest first. */
export function leaderFollowers(call: SignedInCall) {
  const { exchange, body } = call;
  const leader = findRequestedLeader(call, body);
  // Hiding the followers hides who they are, not how many.
  if (!canSeeFigure(call, leader, 'followers')) return { total: leader.followerCount, list: [] };
  const performance = performanceOf(leader, HISTORY_DAYS);
  // Open positions count too: 100 realised plus 20 unrealised minus a profit share of 12 gives
  // 108.
  const copies = leader.presentCopies().map((copy) => ({
    ...followerProfile(copy),
    since: copy.startedAt,
    principal: copy.principal,
    profit: copy.realised.plus(copy.unrealised).minus(copy.profitShare),
  }));
  // Brings simulated followers into the same shape as copies, with decimal amounts, so that both
  // can be sorted together.
  const simulated = leader.simulatedFollowers
    .filter(({ until }) => until === null)
    .map((follower) => ({
      ...follower,
      avatar: '',
      principal: toDecimalOrZero(follower.principal),
      profit: simulatedFollowerProfit(leader, follower, performance),
    }));
  // Must happen before paging, or only the followers within a page would be in order. On equal
  // profit, copies stay ahead of simulated followers.
  const followers = [...copies, ...simulated].toSorted((one, other) =>
    other.profit.cmp(one.profit),
  );
  return {
    total: followers.length,
    list: readPage(body, { defaultSize: 20 })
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

/**
 * The query field `date` holds a number of days, one of those that `periodField` accepts. Dates
 * and profits belong together by index.
 */
export const profitCurve = (call: SignedInCall) => {
  const { dates, profits } = performanceOf(
    findRequestedLeader(call, call.query),
    periodField(call.query, 'date'),
  );
  return {
    profitAmount: dates.map((date, index) => ({ date, profitAmount: String(profits[index]) })),
  };
};

/**
 * Rates are cumulative percentages, not daily ones.
 */
export const rateCurve = (call: SignedInCall) => {
  const { dates, rates } = performanceOf(
    findRequestedLeader(call, call.query),
    periodField(call.query, 'date'),
  );
  return { yieldRate: dates.map((date, index) => ({ date, yieldRate: String(rates[index]) })) };
};

export function statistics(call: SignedInCall) {
  const leader = findRequestedLeader(call, call.query);
  // Passes the check on as a function because the statistics hide several figures independently of
  // each other.
  return leaderStatistics(leader, periodField(call.query, 'date'), (figure) =>
    canSeeFigure(call, leader, figure),
  );
}

export function coinPreference(call: SignedInCall) {
  const leader = findRequestedLeader(call, call.query);
  // Profits per coin would give away the size of the positions, so they are hidden along with it.
  const showsProfit = canSeeFigure(call, leader, 'positionSize');
  return { list: tradePreference(leader, periodField(call.query, 'date'), showsProfit) };
}
