/*
 * Defines the copy trading feature: its routes, its scenarios and the work it does every second.
 * Requests go straight to the handlers imported from the folders for copies, leaders and leading.
 * The tick pays pending profit shares when the UTC day changes, updates lead pairs, makes
 * simulated trades and ends the copies of removed followers. The only state kept here is the day
 * of the last payout, stored per exchange.
 */
import type { Exchange } from '../../Exchange';
import { forSignedIn } from '../../http/route';
import { toUtcDay } from '../assets/accounts/dayProfits';
import type { SandboxFeature } from '../Feature';
import { defineExchangeState } from '../state';
import {
  getCopyProfit,
  getCopySettings,
  listCopies,
  listCopyHistoryPositions,
  listCopyPositions,
  listCopyTransactions,
} from './copies/copyLists';
import { cancelCopy, changeAmount, startCopy, updateCopy } from './copies/copyRequests';
import { endWhenRemoved, payShare } from './copies/endCopy';
import { leadersOf } from './leaders/Leader';
import {
  coinPreference,
  leaderFollowers,
  leaderPositionHistory,
  leaderPositions,
  leaderProfile,
  profitCurve,
  rateCurve,
  statistics,
} from './leaders/leaderDetails';
import { copyingSummary, copyLimits, leaderList } from './leaders/leaderList';
import { makeSimulatedTrades } from './leaders/simulatedTraders';
import {
  apply,
  assetCheck,
  canApply,
  changeProfile,
  withdrawApplication,
} from './leading/leaderApplication';
import {
  changeProfitShare,
  changeSettings,
  giveUpLeading,
  removeFollower,
  updateLeadPairs,
} from './leading/leaderSettings';
import {
  pendingProfitShares,
  pendingProfitShareTotal,
  profitSharesOfDay,
  profitSharesOfMonth,
} from './leading/profitShares';
import { copyingScenarios } from './scenarios';

/**
 * The follower handlers read `call.query` under GET and `call.body` under POST, so changing the
 * method of such a route means changing its handler too.
 */
const getRoute = (path: string, handle: Parameters<typeof forSignedIn>[2]) =>
  forSignedIn('GET', `/follow/${path}`, handle);
const postRoute = (path: string, handle: Parameters<typeof forSignedIn>[2]) =>
  forSignedIn('POST', `/follow/${path}`, handle);

/**
 * Starts with the current day, so a new exchange pays nothing until the day changes.
 */
const lastPayoutDay = defineExchangeState('profit share day', (exchange) => ({
  day: toUtcDay(exchange.now()),
}));

/** Pays the profit shares of all lead traders once a day, at midnight UTC. */
function payShares(exchange: Exchange) {
  const lastPayout = lastPayoutDay(exchange);
  const day = toUtcDay(exchange.now());
  // Compares days instead of waiting for an exact time, so a late tick still pays. If several days
  // pass between two ticks, there is one payout, which covers whatever is pending by then.
  if (lastPayout.day === day) return;
  // Set before the payments, so the ticks that follow on the same day return early, even if a
  // payment throws.
  lastPayout.day = day;
  // Running copies are enough here, because `endCopy` pays the pending share of a copy when it
  // ends.
  for (const leader of leadersOf(exchange).values()) leader.runningCopies().forEach(payShare);
}

/** Copy trading: followers automatically repeat the futures trades of a lead trader. */
export const copying: SandboxFeature = {
  routes: [
    getRoute('home/brief', copyingSummary),
    getRoute('copytrade-config/query', copyLimits),
    postRoute('leader/list', leaderList),
    postRoute('leader/get-by-uid', leaderProfile),
    postRoute('leader/current/position', leaderPositions),
    postRoute('leader/history/position', leaderPositionHistory),
    postRoute('leader/followers', leaderFollowers),
    getRoute('statistics/leader/profit/amount', profitCurve),
    getRoute('statistics/leader/yield/rate', rateCurve),
    getRoute('statistics/leader/data', statistics),
    getRoute('statistics/leader/trade/preference', coinPreference),

    getRoute('leader/check-can-apply', canApply),
    getRoute('leader/query/current-user-asset', assetCheck),
    postRoute('leader/apply', apply),
    getRoute('leader/give-up-apply', withdrawApplication),
    postRoute('leader/profile/update', changeProfile),
    postRoute('leader/settings/update', changeSettings),
    postRoute('leader/profit-share/update', changeProfitShare),
    getRoute('leader/cancel-leader', giveUpLeading),
    getRoute('leader/follower/remove', removeFollower),
    postRoute('leader/profit/share/pending', pendingProfitShares),
    postRoute('leader/profit/share/pendingTotalAmount', pendingProfitShareTotal),
    postRoute('leader/profit/share/history', profitSharesOfMonth),
    postRoute('leader/profit/share/history-one-day', profitSharesOfDay),

    postRoute('follower/apply', startCopy),
    postRoute('follower/update', updateCopy),
    postRoute('follower/cancel', cancelCopy),
    postRoute('follower/update-follow-amount', changeAmount),
    postRoute('follower/query-info', getCopySettings),
    getRoute('follower/brief', getCopyProfit),
    getRoute('follower/contract/current/list', listCopies('running')),
    getRoute('follower/contract/history/list', listCopies('ended')),
    getRoute('follower/contract/current/position', listCopyPositions),
    getRoute('follower/contract/history/position', listCopyHistoryPositions),
    getRoute('follower/contract/capital/flow', listCopyTransactions),
  ],
  scenarios: copyingScenarios,
  // Runs the steps in a fixed order: shares are paid before new trades are made, and copies are
  // ended last.
  everySecond(exchange) {
    payShares(exchange);
    updateLeadPairs(exchange);
    makeSimulatedTrades(exchange);
    // `endWhenRemoved` also runs on updates of a copy's account. This pass covers a follower who
    // had no open position when removed, and whose copy therefore needn't wait for an update.
    // Copies that still have positions are left alone.
    for (const leader of leadersOf(exchange).values())
      leader.runningCopies().forEach(endWhenRemoved);
  },
};
