import type { Decimal } from '@/lib/decimal';
import { gainsFirst } from '../account/money';
import { markPriceOf } from '../contracts';
import type { Desk } from '../Desk';
import { OrderKind } from '../orders/FuturesOrder';
import { endOrder, fill } from '../orders/matching';
import { closingEntry, newOrder } from '../orders/newOrder';
import type { Position } from './Position';
import { isCrossExhausted, liquidationPriceOf } from './risk';

/**
 * Closes positions that have used up their margin, at the liquidation price that the user was
 * shown.
 */
export function liquidate(desk: Desk) {
  for (const position of [...desk.positions]) {
    if (!desk.positions.includes(position)) continue;
    const price = liquidationPriceOf(desk, position);
    if (price.isZero() || !isReached(desk, position, price)) continue;
    if (position.isCross) liquidateCross(desk, position, price);
    else takeOver(desk, position, price);
  }
}

function isReached(desk: Desk, position: Position, price: Decimal): boolean {
  const { contract, side, isCross } = position;
  if (isCross) return isCrossExhausted(desk, contract.quote);
  const mark = markPriceOf(contract, desk.now());
  return side === 'long' ? mark.lte(price) : mark.gte(price);
}

/**
 * Cross positions share their margin, so all those with the same quote coin are liquidated
 * together.
 */
function liquidateCross(desk: Desk, { contract }: Position, price: Decimal) {
  const positions = desk.positions.filter(
    (one) => one.isCross && one.contract.quote === contract.quote,
  );
  const prices = new Map(
    positions.map((one) => [
      one,
      one.contract === contract ? price : markPriceOf(one.contract, desk.now()),
    ]),
  );
  for (const order of desk.openOrders()) {
    if (order.contract.quote === contract.quote) endOrder(desk, order);
  }
  for (const position of gainsFirst(desk, positions)) {
    takeOver(desk, position, prices.get(position) ?? price);
  }
}

function takeOver(desk: Desk, position: Position, price: Decimal) {
  const { contracts } = position;
  const order = newOrder(desk, closingEntry(position, OrderKind.forced, price), contracts);
  fill(desk, { order, price, contracts, feeRate: desk.fees.taker });
  endOrder(desk, order);
}
