import { Decimal, minDecimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { type Offer, OfferedVolume } from '../../spot/OfferedVolume';
import { exchangeState } from '../../state';
import { isOverdrawn } from '../account/money';
import { noteLock } from '../bonus/bonusMoney';
import { lastPriceOf } from '../contracts';
import { type Desk, newNumber } from '../Desk';
import { opposite, type Position, sideOf } from '../positions/Position';
import {
  awaitedOf,
  closedBy,
  closePart,
  openPart,
  type Result,
  type Trade,
} from '../positions/positions';
import { attachTargets, endTargetsOf } from '../targets/targets';
import { type FuturesOrder, OrderKind, remainingOf } from './FuturesOrder';

/** Others come with small orders: a waiting one is filled in about so many steps. */
const STEPS = 3;

const offered = exchangeState('futures offers', () => new OfferedVolume());

/** Trades an order as far as its kind allows; what may wait stays open. */
export function trade(desk: Desk, order: FuturesOrder) {
  const offers = offersFor(desk, order);
  if (order.kind === OrderKind.postOnly && offers.length > 0) return finish(desk, order);
  if (order.kind === OrderKind.fok && volumeOf(offers).lt(remainingOf(order))) {
    return finish(desk, order);
  }
  for (const { price, quantity, take } of offers) {
    const part = minDecimal(remainingOf(order), quantity);
    if (part.isZero()) break;
    take(part);
    fill(desk, { order, price, contracts: part, feeRate: desk.fees.taker });
  }
  const mayWait = order.kind === OrderKind.limit || order.kind === OrderKind.postOnly;
  if (remainingOf(order).isZero() || !mayWait) finish(desk, order);
  else showInBook(order);
}

const volumeOf = (offers: readonly Offer[]) => sumOf(offers, ({ quantity }) => quantity);

/** What the book has for an order within its price. */
function offersFor(desk: Desk, { contract, buys, price: limit }: FuturesOrder): Offer[] {
  return offered(desk.exchange)
    .forSide(buys ? 'BUY' : 'SELL', contract, desk.now())
    .filter(({ quantity }) => quantity.gt(0))
    .filter(({ price }) => !limit || (buys ? price.lte(limit) : price.gte(limit)));
}

/** Lets the market come to the waiting orders. */
export function meetMarket(desk: Desk) {
  for (const order of desk.openOrders()) {
    const { price, buys, contract } = order;
    const last = lastPriceOf(contract, desk.now());
    if (!price || (buys ? last.gt(price) : last.lt(price))) continue;
    meet(desk, order, order.contracts.div(STEPS).toDecimalPlaces(0, Decimal.ROUND_UP));
  }
}

/** Somebody trades this much, or what is left, with a waiting order, at its own price. */
export function meet(desk: Desk, order: FuturesOrder, contracts: Decimal) {
  const { price } = order;
  if (!price || !order.isOpen) return;
  const part = minDecimal(contracts, remainingOf(order));
  // Losses of cross positions can use up what an order had set aside.
  if (order.opens && isOverdrawn(desk, order.contract.quote)) return finish(desk, order);
  fill(desk, { order, price, contracts: part, feeRate: desk.fees.maker });
  if (remainingOf(order).isZero()) finish(desk, order);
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

/** In one-way mode an order against a position closes it before it opens another. */
function endedBy(desk: Desk, order: FuturesOrder): Position[] {
  if (!order.opens) return closedBy(desk, order);
  return desk.isOneWay ? desk.positionsOn(order.contract, opposite(sideOf(order))) : [];
}

export function finish(desk: Desk, order: FuturesOrder) {
  if (!order.isOpen) return;
  noteLock(desk, order, 'ORDER_UNLOCK');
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

/** Ends closing orders, the newest first, until they close no more than there is. */
function trimClosings(desk: Desk, contract: Instrument, side: Side) {
  const closings = desk
    .openOrders()
    .filter((order) => !order.opens && order.contract === contract && sideOf(order) === side);
  for (const order of closings.reverse()) {
    const positions = closedBy(desk, order);
    const isTooMuch = positions.some((one) => awaitedOf(desk, one).gt(one.contracts));
    if (positions.length === 0 || isTooMuch) finish(desk, order);
  }
}
