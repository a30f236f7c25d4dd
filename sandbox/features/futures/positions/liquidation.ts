import type { Decimal } from '@/lib/decimal';
import { sortByProfit } from '../account/money';
import { markPriceOf } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import { addOrder, closingOrderEntry } from '../orders/addOrder';
import { OrderKind } from '../orders/FuturesOrder';
import { endOrder, fill } from '../orders/matchingEngine';
import type { Position } from './Position';
import { isCrossExhausted, liquidationPriceOf } from './risk';

/**
 * Closes positions that have used up their margin, at the liquidation price that the user was
 * shown.
 */
export function liquidate(futuresAccount: FuturesAccount) {
  for (const position of [...futuresAccount.positions]) {
    if (!futuresAccount.positions.includes(position)) continue;
    const price = liquidationPriceOf(futuresAccount, position);
    if (price.isZero() || !isReached(futuresAccount, position, price)) continue;
    if (position.isCross) liquidateCross(futuresAccount, position, price);
    else forceClose(futuresAccount, position, price);
  }
}

function isReached(futuresAccount: FuturesAccount, position: Position, price: Decimal): boolean {
  const { contract, side, isCross } = position;
  if (isCross) return isCrossExhausted(futuresAccount, contract.quote);
  const mark = markPriceOf(contract, futuresAccount.now());
  return side === 'long' ? mark.lte(price) : mark.gte(price);
}

/**
 * Cross positions share their margin, so all those with the same quote coin are liquidated
 * together.
 */
function liquidateCross(futuresAccount: FuturesAccount, { contract }: Position, price: Decimal) {
  const positions = futuresAccount.positions.filter(
    (position) => position.isCross && position.contract.quote === contract.quote,
  );
  const prices = new Map(
    positions.map((position) => [
      position,
      position.contract === contract ? price : markPriceOf(position.contract, futuresAccount.now()),
    ]),
  );
  for (const order of futuresAccount.openOrders()) {
    if (order.contract.quote === contract.quote) endOrder(futuresAccount, order);
  }
  for (const position of sortByProfit(futuresAccount, positions)) {
    forceClose(futuresAccount, position, prices.get(position) ?? price);
  }
}

function forceClose(futuresAccount: FuturesAccount, position: Position, price: Decimal) {
  const { contracts } = position;
  const order = addOrder(
    futuresAccount,
    closingOrderEntry(position, OrderKind.liquidation, price),
    contracts,
  );
  fill(futuresAccount, { order, price, contracts, feeRate: futuresAccount.fees.taker });
  endOrder(futuresAccount, order);
}
