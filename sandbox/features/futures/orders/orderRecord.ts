/*
 * Turns a FuturesOrder into the plain JSON object that the order lists and the stream send.
 * orderRecord spreads the contract, position setting and side fields into one flat object, then
 * adds amounts, fee rates and a status worked out from the order's current state. Nothing here
 * changes the order, so a record is a snapshot and has to be built again after each fill. Amounts
 * leave as text, with '0' where there is no value.
 */
import type { JsonObject } from '@bufbuild/protobuf';
import type { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { cutPrice } from '../contracts';
import type { PositionSettings } from '../positions/Position';
import { type FuturesOrder, OrderKind, OrderStatus, remainingOf } from './FuturesOrder';

/**
 * Null and undefined both become '0', so a reader can't tell a missing price from a price of zero.
 */
export const textOrZero = (value: Decimal | null | undefined) => value?.toString() ?? '0';

/**
 * Rounds to at most 8 decimals; a null share skips the rounding and becomes '0'.
 */
export const ratioText = (share: Decimal | null) => textOrZero(share?.toDecimalPlaces(8));

/** Returns the fields by which records identify a contract. */
export const contractFields = (contract: Instrument) => ({
  contractId: contractId(contract),
  contractName: `E-${contract.coin.name}-${contract.quote}`,
  contractOtherName: contract.symbol,
  symbol: `${contract.coin.name}-${contract.quote}`,
  base: contract.coin.name,
  quote: contract.quote,
  marginCoin: contract.quote,
  contractSide: 1,
  multiplier: contract.unit,
  pricePrecision: contract.priceDecimals,
});

export const positionSettingCodes = ({ isCross, isSeparate }: PositionSettings) => ({
  positionType: isCross ? 1 : 2,
  mergeSplitMode: isSeparate ? 2 : 1,
});

export const sideCodes = ({ opens, buys }: { opens: boolean; buys: boolean }) => ({
  open: opens ? 'OPEN' : 'CLOSE',
  side: buys ? 'BUY' : 'SELL',
});

/**
 * The status isn't stored but derived from isOpen and the filled amount, so it can't disagree with
 * them.
 */
function statusOf(order: FuturesOrder): number {
  if (order.isOpen) return order.filled.isZero() ? OrderStatus.open : OrderStatus.partlyFilled;
  // An order that ended after a partial fill counts as cancelled; dealVolume still shows the
  // filled part.
  return remainingOf(order).isZero() ? OrderStatus.filled : OrderStatus.cancelled;
}

/**
 * filledValue sums contracts × price × unit over the fills, so dividing by filled × unit gives the
 * average weighted by size. With a unit of 0.01, 1 contract at 100 and 3 at 104 give 4.12 / 0.04 =
 * 103.
 */
function averagePriceOf({ filledValue, filled, contract }: FuturesOrder): Decimal | null {
  // Avoids dividing by zero before the first fill.
  if (filled.isZero()) return null;
  return cutPrice(contract, filledValue.div(filled.times(contract.unit)));
}

/** Returns an order as the lists and the stream send it. */
export function orderRecord(order: FuturesOrder): JsonObject {
  // An opening market order has a value instead of a price, and that value then serves as both
  // volume and orderBalance, while dealVolume still counts contracts.
  const { id, contract, kind, leverage, price, contracts, value, filled, filledValue } = order;
  return {
    id,
    orderId: id,
    idStr: id,
    ...contractFields(contract),
    ...positionSettingCodes(order),
    ...sideCodes(order),
    type: kind,
    leverageLevel: leverage,
    price: textOrZero(price),
    volume: textOrZero(value ?? contracts),
    dealVolume: textOrZero(filled),
    dealMoney: textOrZero(filledValue),
    avgPrice: textOrZero(averagePriceOf(order)),
    tradeFee: textOrZero(order.fee),
    realizedAmount: textOrZero(order.profit),
    orderBalance: textOrZero(value ?? contracts.times(contract.unit).times(price ?? 0)),
    openTakerFeeRate: order.fees.taker,
    openMakerFeeRate: order.fees.maker,
    closeTakerFeeRate: order.fees.taker,
    closeMakerFeeRate: order.fees.maker,
    status: statusOf(order),
    memo: 0,
    ctime: order.time,
    mtime: order.changedAt,
    ...(kind === OrderKind.liquidation && { forcedPrice: textOrZero(price) }),
    ...(order.targets && { otoOrder: attachedTargetsRecord(order) }),
  };
}

/**
 * Describes the targets attached to an order. The trigger fields of a target that isn't set are
 * left out, and its status is false.
 */
function attachedTargetsRecord({ targets, contracts }: FuturesOrder): JsonObject {
  // Without a size of their own, the targets cover the whole order: isBatch is 0 and volume is the
  // order's contracts.
  const { takeProfit = null, stopLoss = null, contracts: part = null } = targets ?? {};
  return {
    isBatch: part ? 1 : 0,
    volume: textOrZero(part ?? contracts),
    takerProfitStatus: takeProfit !== null,
    stopLossStatus: stopLoss !== null,
    ...(takeProfit && {
      takerProfitTrigger: textOrZero(takeProfit.triggerPrice),
      takerProfitPrice: textOrZero(takeProfit.price),
      takerProfitTagPriceTrigger: takeProfit.byMark ? 1 : 0,
    }),
    ...(stopLoss && {
      stopLossTrigger: textOrZero(stopLoss.triggerPrice),
      stopLossPrice: textOrZero(stopLoss.price),
      stopLossTagPriceTrigger: stopLoss.byMark ? 1 : 0,
    }),
  };
}
