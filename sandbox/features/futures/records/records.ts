/*
 * Answers the requests for past triggers, fills and positions of a futures account. Each handler
 * reads its filters from the body, selects matching entries from the account's lists, puts the
 * newest first and converts just the requested page into records. `count` is the number of matches
 * on all pages, so it has to be taken before paging. Nothing in the account is changed, as sorting
 * and reversing work on new arrays.
 */
import { Decimal } from '@/lib/decimal';
import { closedReturn, realisedProfit } from '@/lib/futures';
import { badParameter, optionalText } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import { cutPrice, findRequestedContract, multiplierOf } from '../contracts';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import type { FuturesFill } from '../orders/FuturesOrder';
import { contractFields, positionSettingCodes, sideCodes, textOrZero } from '../orders/orderRecord';
import { hasValue } from '../orders/readOrder';
import { type TriggerOrder, TriggerStatus } from '../orders/TriggerOrder';
import { triggerRecord } from '../orders/triggerRecord';
import type { Position } from '../positions/Position';
import { timeField } from './timeField';

const pageIn = ({ body }: SignedInCall) => readPage(body, { sizeField: 'limit' });

/**
 * null means that the request isn't limited to one contract.
 */
const requestedContract = ({ exchange, body }: SignedInCall) =>
  hasValue(body.contractId) ? findRequestedContract(exchange, body) : null;

/** Lists ended planned orders and targets of the kinds in `triggerTypes`. */
export function triggerHistory(call: SignedInCall) {
  const { exchange, account, body } = call;
  // '1,2,6' becomes [1, 2, 6]. Without the field, triggers of every kind match.
  const kinds = optionalText(body, 'triggerTypes')?.split(',').map(Number);
  const contract = requestedContract(call);
  const matchesRequest = (order: TriggerOrder) =>
    order.status !== TriggerStatus.waiting &&
    (!contract || order.contract === contract) &&
    (!kinds || kinds.includes(order.kind));
  const found = futuresAccountOf(exchange, account)
    .triggers.filter(matchesRequest)
    .toSorted((one, other) => other.changedAt - one.changedAt);
  return { count: found.length, trigOrderList: pageIn(call).of(found).map(triggerRecord) };
}

const fillRecord = ({ id, order, price, contracts, fee, isMaker, time }: FuturesFill) => ({
  id,
  ...contractFields(order.contract),
  ...sideCodes(order),
  orderId: order.id,
  role: isMaker ? 'Maker' : 'Taker',
  price: textOrZero(price),
  volume: textOrZero(contracts),
  fee: textOrZero(fee),
  feeCoin: order.contract.quote,
  ctime: time,
});

/** Lists the trades in one contract: one entry for each price at which an order was filled. */
export function fillHistory(call: SignedInCall) {
  const { exchange, account, body } = call;
  // Unlike in the other lists, the contract isn't optional here.
  const contract = findRequestedContract(exchange, body);
  // Both limits are inclusive, and leaving one out leaves that end open.
  const from = timeField(body, 'beginTime', 0);
  const to = timeField(body, 'endTime', Number.POSITIVE_INFINITY);
  // Newest first, provided that fills are stored in the order in which they happened. filter() has
  // made a new array, so reversing it doesn't touch the account's list.
  const found = futuresAccountOf(exchange, account)
    .fills.filter(({ order, time }) => order.contract === contract && time >= from && time <= to)
    .reverse();
  return { count: found.length, tradeHisList: pageIn(call).of(found).map(fillRecord) };
}

/**
 * For the percentage: a return of 0.1234561 is shown as 12.3456.
 */
const ROI_DECIMALS = 4;

function positionHistoryRecord(position: Position) {
  const { contract, contracts, closedContracts, closingSum, leverage, entryPrice } = position;
  // A position's `contracts` shrink as it is closed, so the opened volume is what is left plus
  // what was closed: 300 + 200 = 500.
  const opened = contracts.plus(closedContracts);
  const realised = realisedProfit(position);
  // Contracts are converted to an amount of the base coin first, because the entry price applies
  // to that amount.
  const roi = closedReturn({
    realisedProfit: realised,
    quantity: opened.times(multiplierOf(contract)),
    entryPrice,
    leverage: new Decimal(leverage),
    tradeFee: position.tradeFee,
  });
  // The closing price is an average: 200 contracts closed at 60,000 and 300 at 57,000 give
  // 29,100,000 / 500 = 58,200. This needs at least one closed contract, or the division would be
  // by zero.
  return {
    id: position.id,
    ...contractFields(contract),
    ...positionSettingCodes(position),
    side: position.side === 'long' ? 'BUY' : 'SELL',
    status: contracts.isZero() ? 0 : 1,
    leverageLevel: leverage,
    openPrice: textOrZero(entryPrice),
    openEndPrice: textOrZero(entryPrice),
    closePrice: textOrZero(cutPrice(contract, closingSum.div(closedContracts))),
    volume: textOrZero(opened),
    closeVolume: textOrZero(closedContracts),
    closeProfit: textOrZero(position.closeProfit),
    tradeFee: textOrZero(position.tradeFee),
    capitalFee: textOrZero(position.capitalFee),
    shareAmount: '0',
    historyRealizedAmount: textOrZero(realised),
    roi: textOrZero(roi?.times(100).toDecimalPlaces(ROI_DECIMALS)),
    ctime: position.openedAt,
    mtime: position.closedAt,
  };
}

/**
 * Open positions are included once a part of them is closed. Sorting upwards and then reversing
 * puts the newest first and, for equal times, the one that was added later. Positions without a
 * closing time end up last.
 */
const closedPositionsOf = (futuresAccount: FuturesAccount) =>
  [
    ...futuresAccount.closedPositions,
    ...futuresAccount.positions.filter(({ closedContracts }) => closedContracts.gt(0)),
  ]
    .toSorted((one, other) => (one.closedAt ?? 0) - (other.closedAt ?? 0))
    .reverse();

/** Lists positions that are closed at least in part. */
export function positionHistory(call: SignedInCall) {
  const { exchange, account, body } = call;
  const contract = requestedContract(call);
  const side = optionalText(body, 'side');
  // Any other text is refused, while a missing side selects both.
  if (side !== null && side !== 'BUY' && side !== 'SELL') throw badParameter('side');
  // The side matches if both comparisons agree: for a short and 'SELL' both are false, so the
  // position is kept.
  const found = closedPositionsOf(futuresAccountOf(exchange, account)).filter(
    (position) =>
      (!contract || position.contract === contract) &&
      (!side || (position.side === 'long') === (side === 'BUY')),
  );
  return { count: found.length, positionList: pageIn(call).of(found).map(positionHistoryRecord) };
}
