/*
 * Brings each desk that has positions, open orders or waiting triggers up to date, then reports
 * its new liquidation prices.
 */
import type { Exchange } from '../../Exchange';
import { allDesks, type Desk } from './Desk';
import { runAndPushChanges } from './deviceUpdates';
import { fillReachedOrders } from './orders/matching';
import { fireReachedTriggers } from './orders/triggers';
import { dueFundings, payFunding } from './positions/funding';
import { liquidate } from './positions/liquidation';
import { pushLiquidationPrices } from './pushes';

const isIdle = (desk: Desk) =>
  desk.positions.length + desk.openOrders().length + desk.waitingTriggers().length === 0;

/**
 * Updates everything that depends on price and time: funding, triggers, liquidations and open
 * orders.
 */
export function pulse(exchange: Exchange) {
  // Read once before the loop, so that the desks are charged for the same funding times.
  const fundings = dueFundings(exchange);
  for (const desk of allDesks(exchange)) {
    if (isIdle(desk)) continue;
    runAndPushChanges(desk, () => {
      // Funding comes before liquidate(), which therefore judges the desk after these payments.
      for (const time of fundings) payFunding(desk, time);
      fireReachedTriggers(desk);
      desk.watch?.();
      liquidate(desk);
      fillReachedOrders(desk);
    });
    pushLiquidationPrices(desk);
  }
}
