import type { Exchange } from '../../Exchange';
import { runAndPushChanges } from './deviceUpdates';
import { allFuturesAccounts, type FuturesAccount } from './FuturesAccount';
import { fireReachedTriggers } from './orders/fireReachedTriggers';
import { fillReachedOrders } from './orders/matchingEngine';
import { payFunding, takeDueFundingTimes } from './positions/funding';
import { liquidate } from './positions/liquidation';
import { pushLiquidationPrices } from './pushes';

const isIdle = (futuresAccount: FuturesAccount) =>
  futuresAccount.positions.length +
    futuresAccount.openOrders().length +
    futuresAccount.waitingTriggers().length ===
  0;

/**
 * Updates everything that depends on price and time: funding, triggers, liquidations and open
 * orders.
 */
export function updateFuturesAccounts(exchange: Exchange) {
  const fundingTimes = takeDueFundingTimes(exchange);
  for (const futuresAccount of allFuturesAccounts(exchange)) {
    if (isIdle(futuresAccount)) continue;
    runAndPushChanges(futuresAccount, () => {
      for (const time of fundingTimes) payFunding(futuresAccount, time);
      fireReachedTriggers(futuresAccount);
      futuresAccount.onUpdate?.();
      liquidate(futuresAccount);
      fillReachedOrders(futuresAccount);
    });
    pushLiquidationPrices(futuresAccount);
  }
}
