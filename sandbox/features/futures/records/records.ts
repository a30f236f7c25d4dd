import { Decimal } from '@/lib/decimal';
import { closedReturn, realisedProfit } from '@/lib/futures';
import { badParameter, optionalText } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import { contractIn, cutPrice, multiplierOf } from '../contracts';
import { type Desk, deskOf } from '../Desk';
import type { FuturesFill } from '../orders/FuturesOrder';
import { contractNames, mannerCodes, sideCodes, text } from '../orders/orderRecord';
import { isGiven } from '../orders/readOrder';
import { type TriggerOrder, TriggerStatus } from '../orders/TriggerOrder';
import { triggerRecord } from '../orders/triggerRecord';
import type { Position } from '../positions/Position';
import { timeField } from './timeField';

const pageIn = ({ body }: SignedInCall) => readPage(body, { size: 'limit' });

const contractGiven = ({ exchange, body }: SignedInCall) =>
  isGiven(body.contractId) ? contractIn(exchange, body) : null;

/** Planned orders and targets that have ended, of the kinds that "triggerTypes" names. */
export function triggerHistory(call: SignedInCall) {
  const { exchange, account, body } = call;
  const kinds = optionalText(body, 'triggerTypes')?.split(',').map(Number);
  const contract = contractGiven(call);
  const isListed = (order: TriggerOrder) =>
    order.status !== TriggerStatus.waiting &&
    (!contract || order.contract === contract) &&
    (!kinds || kinds.includes(order.kind));
  const found = deskOf(exchange, account)
    .triggers.filter(isListed)
    .toSorted((one, other) => other.changedAt - one.changedAt);
  return { count: found.length, trigOrderList: pageIn(call).of(found).map(triggerRecord) };
}

const fillRecord = ({ id, order, price, contracts, fee, isMaker, time }: FuturesFill) => ({
  id,
  ...contractNames(order.contract),
  ...sideCodes(order),
  orderId: order.id,
  role: isMaker ? 'Maker' : 'Taker',
  price: text(price),
  volume: text(contracts),
  fee: text(fee),
  feeCoin: order.contract.quote,
  ctime: time,
});

/** What has been traded of one contract, order by order and price by price. */
export function fillHistory(call: SignedInCall) {
  const { exchange, account, body } = call;
  const contract = contractIn(exchange, body);
  const from = timeField(body, 'beginTime', 0);
  const to = timeField(body, 'endTime', Number.POSITIVE_INFINITY);
  const found = deskOf(exchange, account)
    .fills.filter(({ order, time }) => order.contract === contract && time >= from && time <= to)
    .reverse();
  return { count: found.length, tradeHisList: pageIn(call).of(found).map(fillRecord) };
}

const ROI_PLACES = 4;

function positionRecord(position: Position) {
  const { contract, contracts, closedContracts, closingSum, leverage, entryPrice } = position;
  const opened = contracts.plus(closedContracts);
  const realised = realisedProfit(position);
  const roi = closedReturn({
    realisedProfit: realised,
    quantity: opened.times(multiplierOf(contract)),
    entryPrice,
    leverage: new Decimal(leverage),
    tradeFee: position.tradeFee,
  });
  return {
    id: position.id,
    ...contractNames(contract),
    ...mannerCodes(position),
    side: position.side === 'long' ? 'BUY' : 'SELL',
    status: contracts.isZero() ? 0 : 1,
    leverageLevel: leverage,
    openPrice: text(entryPrice),
    openEndPrice: text(entryPrice),
    closePrice: text(cutPrice(contract, closingSum.div(closedContracts))),
    volume: text(opened),
    closeVolume: text(closedContracts),
    closeProfit: text(position.closeProfit),
    tradeFee: text(position.tradeFee),
    capitalFee: text(position.capitalFee),
    shareAmount: '0',
    historyRealizedAmount: text(realised),
    roi: text(roi?.times(100).toDecimalPlaces(ROI_PLACES)),
    ctime: position.openedAt,
    mtime: position.closedAt,
  };
}

const closedOn = (desk: Desk) =>
  [...desk.closed, ...desk.positions.filter(({ closedContracts }) => closedContracts.gt(0))]
    .toSorted((one, other) => (one.closedAt ?? 0) - (other.closedAt ?? 0))
    .reverse();

/** Positions that have been closed, in part or as a whole. */
export function positionHistory(call: SignedInCall) {
  const { exchange, account, body } = call;
  const contract = contractGiven(call);
  const side = optionalText(body, 'side');
  if (side !== null && side !== 'BUY' && side !== 'SELL') throw badParameter('side');
  const found = closedOn(deskOf(exchange, account)).filter(
    (one) =>
      (!contract || one.contract === contract) &&
      (!side || (one.side === 'long') === (side === 'BUY')),
  );
  return { count: found.length, positionList: pageIn(call).of(found).map(positionRecord) };
}
