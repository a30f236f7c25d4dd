import type { Exchange } from '../../Exchange';
import { forSignedIn } from '../../http/route';
import { toUtcDay } from '../assets/accounts/dayProfits';
import type { SandboxFeature } from '../Feature';
import { defineExchangeState } from '../state';
import {
  getCopyProfit,
  getCopySettings,
  listCopies,
  listCopyHistory,
  listCopyPositions,
  listCopyTransactions,
} from './copies/copyLists';
import { cancelCopy, changeAmount, startCopy, updateCopy } from './copies/copyRoutes';
import { endWhenRemoved, payShare } from './copies/ending';
import { leadersOf } from './leaders/Leader';
import { copyLimits, homeBrief, leaderList } from './leaders/leaderList';
import {
  leaderFollowers,
  leaderHistory,
  leaderPositions,
  leaderProfile,
  preference,
  profitCurve,
  rateCurve,
  statistics,
} from './leaders/leaderRoutes';
import { letTradersTrade } from './leaders/traders';
import { apply, assetCheck, canApply, changeProfile, giveUpApplication } from './leading/applying';
import { pendingShares, pendingTotal, sharesOfDay, sharesOfMonth } from './leading/earnings';
import {
  changeProfitShare,
  changeSettings,
  giveUpLeading,
  leadNewPairs,
  removeFollower,
} from './leading/settings';
import { copyingScenarios } from './scenarios';

const asked = (path: string, handle: Parameters<typeof forSignedIn>[2]) =>
  forSignedIn('GET', `/follow/${path}`, handle);
const told = (path: string, handle: Parameters<typeof forSignedIn>[2]) =>
  forSignedIn('POST', `/follow/${path}`, handle);

const shareDay = defineExchangeState('profit share day', (exchange) => ({
  day: toUtcDay(exchange.now()),
}));

/** Pays the profit shares of all lead traders once a day, at midnight UTC. */
function payShares(exchange: Exchange) {
  const paid = shareDay(exchange);
  const day = toUtcDay(exchange.now());
  if (paid.day === day) return;
  paid.day = day;
  for (const leader of leadersOf(exchange).values()) leader.runningCopies().forEach(payShare);
}

/** Copy trading: followers automatically repeat the futures trades of a lead trader. */
export const copying: SandboxFeature = {
  routes: [
    asked('home/brief', homeBrief),
    asked('copytrade-config/query', copyLimits),
    told('leader/list', leaderList),
    told('leader/get-by-uid', leaderProfile),
    told('leader/current/position', leaderPositions),
    told('leader/history/position', leaderHistory),
    told('leader/followers', leaderFollowers),
    asked('statistics/leader/profit/amount', profitCurve),
    asked('statistics/leader/yield/rate', rateCurve),
    asked('statistics/leader/data', statistics),
    asked('statistics/leader/trade/preference', preference),

    asked('leader/check-can-apply', canApply),
    asked('leader/query/current-user-asset', assetCheck),
    told('leader/apply', apply),
    asked('leader/give-up-apply', giveUpApplication),
    told('leader/profile/update', changeProfile),
    told('leader/settings/update', changeSettings),
    told('leader/profit-share/update', changeProfitShare),
    asked('leader/cancel-leader', giveUpLeading),
    asked('leader/follower/remove', removeFollower),
    told('leader/profit/share/pending', pendingShares),
    told('leader/profit/share/pendingTotalAmount', pendingTotal),
    told('leader/profit/share/history', sharesOfMonth),
    told('leader/profit/share/history-one-day', sharesOfDay),

    told('follower/apply', startCopy),
    told('follower/update', updateCopy),
    told('follower/cancel', cancelCopy),
    told('follower/update-follow-amount', changeAmount),
    told('follower/query-info', getCopySettings),
    asked('follower/brief', getCopyProfit),
    asked('follower/contract/current/list', listCopies(true)),
    asked('follower/contract/history/list', listCopies(false)),
    asked('follower/contract/current/position', listCopyPositions),
    asked('follower/contract/history/position', listCopyHistory),
    asked('follower/contract/capital/flow', listCopyTransactions),
  ],
  scenarios: copyingScenarios,
  everySecond(exchange) {
    payShares(exchange);
    leadNewPairs(exchange);
    letTradersTrade(exchange);
    for (const leader of leadersOf(exchange).values())
      leader.runningCopies().forEach(endWhenRemoved);
  },
};
