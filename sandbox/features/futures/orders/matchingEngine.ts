import { Decimal, minDecimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { type Offer, RemainingOrderBook } from '../../spot/RemainingOrderBook';
import { defineExchangeState } from '../../state';
import { isOverdrawn } from '../account/money';
import { recordBonusLock } from '../bonus/bonusMoney';
import { lastPriceOf } from '../contracts';
import { type FuturesAccount, newNumericId } from '../FuturesAccount';
import { opposite, type Position, sideOf } from '../positions/Position';
import {
  closePart,
  openPart,
  positionsClosedBy,
  reservedForClosing,
  type Trade,
  type TradeResult,
} from '../positions/positions';
import { attachTargets, endTargetsOf } from '../targets/targets';
import { type FuturesOrder, OrderKind, remainingOf } from './FuturesOrder';

/**
 * Number of steps in which an open order is filled, as if by several small orders of other users.
 */
const FILL_STEPS = 3;

const remainingOrderBookOf = defineExchangeState('futures offers', () => new RemainingOrderBook());

/**
 * Fills an order from the order book, as far as its kind allows. The rest of a limit or post-only
 * order stays open.
 */
export function fillFromOrderBook(futuresAccount: FuturesAccount, order: FuturesOrder) {
  const offers = offersFor(futuresAccount, order);
  if (order.kind === OrderKind.postOnly && offers.length > 0)
    return endOrder(futuresAccount, order);
  if (order.kind === OrderKind.fok && volumeOf(offers).lt(remainingOf(order))) {
    return endOrder(futuresAccount, order);
  }
  for (const { price, quantity, take } of offers) {
    const part = minDecimal(remainingOf(order), quantity);
    if (part.isZero()) break;
    take(part);
    fill(futuresAccount, { order, price, contracts: part, feeRate: futuresAccount.fees.taker });
  }
  const canStayOpen = order.kind === OrderKind.limit || order.kind === OrderKind.postOnly;
  if (remainingOf(order).isZero() || !canStayOpen) endOrder(futuresAccount, order);
  else showInOrderBook(order);
}

const volumeOf = (offers: readonly Offer[]) => sumOf(offers, ({ quantity }) => quantity);

/** Returns the offers in the order book that are within the order's price limit. */
function offersFor(
  futuresAccount: FuturesAccount,
  { contract, buys, price: limit }: FuturesOrder,
): Offer[] {
  return remainingOrderBookOf(futuresAccount.exchange)
    .forSide(buys ? 'BUY' : 'SELL', contract, futuresAccount.now())
    .filter(({ quantity }) => quantity.gt(0))
    .filter(({ price }) => !limit || (buys ? price.lte(limit) : price.gte(limit)));
}

/** Fills a part of each open order whose price the market has reached. */
export function fillReachedOrders(futuresAccount: FuturesAccount) {
  for (const order of futuresAccount.openOrders()) {
    const { price, buys, contract } = order;
    const last = lastPriceOf(contract, futuresAccount.now());
    if (!price || (buys ? last.gt(price) : last.lt(price))) continue;
    fillOpenOrder(
      futuresAccount,
      order,
      order.contracts.div(FILL_STEPS).toDecimalPlaces(0, Decimal.ROUND_UP),
    );
  }
}

/** Fills up to `contracts` of an open order, at its own price and with the maker fee. */
export function fillOpenOrder(
  futuresAccount: FuturesAccount,
  order: FuturesOrder,
  contracts: Decimal,
) {
  const { price } = order;
  if (!price || !order.isOpen) return;
  const part = minDecimal(contracts, remainingOf(order));
  // Losses of cross positions may have used up the margin that was reserved for the order.
  if (order.opens && isOverdrawn(futuresAccount, order.contract.quote))
    return endOrder(futuresAccount, order);
  fill(futuresAccount, { order, price, contracts: part, feeRate: futuresAccount.fees.maker });
  if (remainingOf(order).isZero()) endOrder(futuresAccount, order);
  else showInOrderBook(order);
}

/** Fills a part of an order at one price, and updates the positions and the balance. */
export function fill(futuresAccount: FuturesAccount, trade: Trade) {
  const { order, price, contracts, feeRate } = trade;
  if (order.filled.isZero()) futuresAccount.tradeListener?.orderBegins(order);
  order.filled = order.filled.plus(contracts);
  let remaining = contracts;
  let fee = ZERO;
  let profit = ZERO;
  const addResult = (result: TradeResult) => {
    fee = fee.plus(result.fee);
    profit = profit.plus(result.profit);
  };
  for (const position of positionsReducedBy(futuresAccount, order)) {
    const part = minDecimal(remaining, position.contracts);
    if (part.isZero()) break;
    const contractsBefore = position.contracts;
    addResult(closePart(futuresAccount, position, { ...trade, contracts: part }));
    futuresAccount.tradeListener?.closed(position, {
      order,
      price,
      contracts: part,
      contractsBefore,
    });
    if (position.contracts.isZero()) endTargetsOf(futuresAccount, position);
    remaining = remaining.minus(part);
  }
  if (order.opens && remaining.gt(0)) {
    const opened = openPart(futuresAccount, { ...trade, contracts: remaining });
    addResult(opened);
    attachTargets(futuresAccount, order, opened.position);
    futuresAccount.tradeListener?.opened(opened.position, { order, price, contracts: remaining });
  }
  order.filledValue = order.filledValue.plus(contracts.times(price).times(order.contract.unit));
  order.fee = order.fee.plus(fee);
  order.profit = order.profit.plus(profit);
  order.changedAt = futuresAccount.now();
  futuresAccount.fills.push({
    id: newNumericId(futuresAccount),
    order,
    price,
    contracts,
    fee,
    profit,
    isMaker: feeRate === futuresAccount.fees.maker,
    time: futuresAccount.now(),
  });
  if (remaining.lt(contracts)) {
    cancelExcessClosingOrders(
      futuresAccount,
      order.contract,
      order.opens ? opposite(sideOf(order)) : sideOf(order),
    );
  }
}

/**
 * Returns the positions that an order closes. In one-way mode, an opening order first closes
 * positions on the opposite side.
 */
function positionsReducedBy(futuresAccount: FuturesAccount, order: FuturesOrder): Position[] {
  if (!order.opens) return positionsClosedBy(futuresAccount, order);
  return futuresAccount.isOneWay
    ? futuresAccount.positionsOn(order.contract, opposite(sideOf(order)))
    : [];
}

export function endOrder(futuresAccount: FuturesAccount, order: FuturesOrder) {
  if (!order.isOpen) return;
  recordBonusLock(futuresAccount, order, 'ORDER_UNLOCK');
  order.isOpen = false;
  order.changedAt = futuresAccount.now();
  order.contract.openOrders.delete(order.id);
}

function showInOrderBook({ contract, id, buys, price, contracts, filled }: FuturesOrder) {
  if (!price) return;
  contract.openOrders.set(id, {
    side: buys ? 'BUY' : 'SELL',
    price: price.toString(),
    quantity: contracts.minus(filled).toString(),
  });
}

/** Cancels closing orders, newest first, until the rest closes no more than the positions hold. */
function cancelExcessClosingOrders(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  side: Side,
) {
  const closingOrders = futuresAccount
    .openOrders()
    .filter((order) => !order.opens && order.contract === contract && sideOf(order) === side);
  for (const order of closingOrders.reverse()) {
    const positions = positionsClosedBy(futuresAccount, order);
    const isTooMuch = positions.some((position) =>
      reservedForClosing(futuresAccount, position).gt(position.contracts),
    );
    if (positions.length === 0 || isTooMuch) endOrder(futuresAccount, order);
  }
}
