import type { Exchange } from '../../Exchange';
import { allDesks, type Desk } from './Desk';
import { meetMarket } from './orders/matching';
import { checkTriggers } from './orders/triggers';
import { dueFundings, payFunding } from './positions/funding';
import { liquidate } from './positions/liquidation';
import { tellLiquidationPrices } from './pushes';
import { withNews } from './telling';

const isIdle = (desk: Desk) =>
  desk.positions.length + desk.openOrders().length + desk.waitingTriggers().length === 0;

/** What happens by itself, with the price and the time. */
export function pulse(exchange: Exchange) {
  const fundings = dueFundings(exchange);
  for (const desk of allDesks(exchange)) {
    if (isIdle(desk)) continue;
    withNews(desk, () => {
      for (const time of fundings) payFunding(desk, time);
      checkTriggers(desk);
      desk.watch?.();
      liquidate(desk);
      meetMarket(desk);
    });
    tellLiquidationPrices(desk);
  }
}
