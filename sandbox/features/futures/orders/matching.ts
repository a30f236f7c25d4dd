import { Decimal, minDecimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { type Offer, RemainingOrderBook } from '../../spot/RemainingOrderBook';
import { defineExchangeState } from '../../state';
import { isOverdrawn } from '../account/money';
import { recordBonusLock } from '../bonus/bonusMoney';
import { lastPriceOf } from '../contracts';
import { type Desk, newNumber } from '../Desk';
import { opposite, type Position, sideOf } from '../positions/Position';
import {
  closePart,
  openPart,
  positionsClosedBy,
  type Result,
  reservedForClosing,
  type Trade,
} from '../positions/positions';
import { attachTargets, endTargetsOf } from '../targets/targets';
import { type FuturesOrder, OrderKind, remainingOf } from './FuturesOrder';

/**
 * Number of steps in which an open order is filled, as if by several small orders of other users.
 */
const STEPS = 3;

const offered = defineExchangeState('futures offers', () => new RemainingOrderBook());

/**
 * Fills an order from the order book, as far as its kind allows. The rest of a limit or post-only
 * order stays open.
 */
export function trade(desk: Desk, order: FuturesOrder) {
  const offers = offersFor(desk, order);
  if (order.kind === OrderKind.postOnly && offers.length > 0) return endOrder(desk, order);
  if (order.kind === OrderKind.fok && volumeOf(offers).lt(remainingOf(order))) {
    return endOrder(desk, order);
  }
  for (const { price, quantity, take } of offers) {
    const part = minDecimal(remainingOf(order), quantity);
    if (part.isZero()) break;
    take(part);
    fill(desk, { order, price, contracts: part, feeRate: desk.fees.taker });
  }
  const mayWait = order.kind === OrderKind.limit || order.kind === OrderKind.postOnly;
  if (remainingOf(order).isZero() || !mayWait) endOrder(desk, order);
  else showInBook(order);
}

const volumeOf = (offers: readonly Offer[]) => sumOf(offers, ({ quantity }) => quantity);

/** Returns the offers in the order book that are within the order's price limit. */
function offersFor(desk: Desk, { contract, buys, price: limit }: FuturesOrder): Offer[] {
  return offered(desk.exchange)
    .forSide(buys ? 'BUY' : 'SELL', contract, desk.now())
    .filter(({ quantity }) => quantity.gt(0))
    .filter(({ price }) => !limit || (buys ? price.lte(limit) : price.gte(limit)));
}

/** Fills a part of each open order whose price the market has reached. */
export function fillReachedOrders(desk: Desk) {
  for (const order of desk.openOrders()) {
    const { price, buys, contract } = order;
    const last = lastPriceOf(contract, desk.now());
    if (!price || (buys ? last.gt(price) : last.lt(price))) continue;
    fillOpenOrder(desk, order, order.contracts.div(STEPS).toDecimalPlaces(0, Decimal.ROUND_UP));
  }
}

/** Fills up to `contracts` of an open order, at its own price and with the maker fee. */
export function fillOpenOrder(desk: Desk, order: FuturesOrder, contracts: Decimal) {
  const { price } = order;
  if (!price || !order.isOpen) return;
  const part = minDecimal(contracts, remainingOf(order));
  // Losses of cross positions may have used up the margin that was reserved for the order.
  if (order.opens && isOverdrawn(desk, order.contract.quote)) return endOrder(desk, order);
  fill(desk, { order, price, contracts: part, feeRate: desk.fees.maker });
  if (remainingOf(order).isZero()) endOrder(desk, order);
  else showInBook(order);
}

export function fill(desk: Desk, trade: Trade) {
  const { order, price, contracts, feeRate } = trade;
  if (order.filled.isZero()) desk.companion?.orderBegins(order);
  order.filled = order.filled.plus(contracts);
  let left = contracts;
  let fee = ZERO;
  let profit = ZERO;
  const add = (result: Result) => {
    fee = fee.plus(result.fee);
    profit = profit.plus(result.profit);
  };
  for (const position of endedBy(desk, order)) {
    const part = minDecimal(left, position.contracts);
    if (part.isZero()) break;
    const held = position.contracts;
    add(closePart(desk, position, { ...trade, contracts: part }));
    desk.companion?.closed(position, { order, price, contracts: part, held });
    if (position.contracts.isZero()) endTargetsOf(desk, position);
    left = left.minus(part);
  }
  if (order.opens && left.gt(0)) {
    const opened = openPart(desk, { ...trade, contracts: left });
    add(opened);
    attachTargets(desk, order, opened.position);
    desk.companion?.opened(opened.position, { order, price, contracts: left });
  }
  order.money = order.money.plus(contracts.times(price).times(order.contract.unit));
  order.fee = order.fee.plus(fee);
  order.profit = order.profit.plus(profit);
  order.changedAt = desk.now();
  desk.fills.push({
    id: newNumber(desk),
    order,
    price,
    contracts,
    fee,
    profit,
    isMaker: feeRate === desk.fees.maker,
    time: desk.now(),
  });
  if (left.lt(contracts)) {
    trimClosings(desk, order.contract, order.opens ? opposite(sideOf(order)) : sideOf(order));
  }
}

/**
 * Returns the positions that an order closes. In one-way mode, an opening order first closes
 * positions on the opposite side.
 */
function endedBy(desk: Desk, order: FuturesOrder): Position[] {
  if (!order.opens) return positionsClosedBy(desk, order);
  return desk.isOneWay ? desk.positionsOn(order.contract, opposite(sideOf(order))) : [];
}

export function endOrder(desk: Desk, order: FuturesOrder) {
  if (!order.isOpen) return;
  recordBonusLock(desk, order, 'ORDER_UNLOCK');
  order.isOpen = false;
  order.changedAt = desk.now();
  order.contract.waiting.delete(order.id);
}

function showInBook({ contract, id, buys, price, contracts, filled }: FuturesOrder) {
  if (!price) return;
  contract.waiting.set(id, {
    side: buys ? 'BUY' : 'SELL',
    price: price.toString(),
    quantity: contracts.minus(filled).toString(),
  });
}

/** Cancels closing orders, newest first, until the rest closes no more than the positions hold. */
function trimClosings(desk: Desk, contract: Instrument, side: Side) {
  const closings = desk
    .openOrders()
    .filter((order) => !order.opens && order.contract === contract && sideOf(order) === side);
  for (const order of closings.reverse()) {
    const positions = positionsClosedBy(desk, order);
    const isTooMuch = positions.some((one) => reservedForClosing(desk, one).gt(one.contracts));
    if (positions.length === 0 || isTooMuch) endOrder(desk, order);
  }
}
