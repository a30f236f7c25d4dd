import type { JsonObject } from '@bufbuild/protobuf';
import type { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { cutPrice } from '../contracts';
import type { Manner } from '../positions/Position';
import { type FuturesOrder, OrderKind, OrderStatus, remainingOf } from './FuturesOrder';

export const text = (value: Decimal | null | undefined) => value?.toString() ?? '0';

export const shareText = (share: Decimal | null) => text(share?.toDecimalPlaces(8));

/** How records name a contract. */
export const contractNames = (contract: Instrument) => ({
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

export const mannerCodes = ({ isCross, isSeparate }: Manner) => ({
  positionType: isCross ? 1 : 2,
  mergeSplitMode: isSeparate ? 2 : 1,
});

export const sideCodes = ({ opens, buys }: { opens: boolean; buys: boolean }) => ({
  open: opens ? 'OPEN' : 'CLOSE',
  side: buys ? 'BUY' : 'SELL',
});

function statusOf(order: FuturesOrder): number {
  if (order.isOpen) return order.filled.isZero() ? OrderStatus.open : OrderStatus.partlyFilled;
  return remainingOf(order).isZero() ? OrderStatus.filled : OrderStatus.cancelled;
}

function averagePriceOf({ money, filled, contract }: FuturesOrder): Decimal | null {
  if (filled.isZero()) return null;
  return cutPrice(contract, money.div(filled.times(contract.unit)));
}

/** An order as the lists and the stream give it. */
export function orderRecord(order: FuturesOrder): JsonObject {
  const { id, contract, kind, leverage, price, contracts, value, filled, money } = order;
  return {
    id,
    orderId: id,
    idStr: id,
    ...contractNames(contract),
    ...mannerCodes(order),
    ...sideCodes(order),
    type: kind,
    leverageLevel: leverage,
    price: text(price),
    volume: text(value ?? contracts),
    dealVolume: text(filled),
    dealMoney: text(money),
    avgPrice: text(averagePriceOf(order)),
    tradeFee: text(order.fee),
    realizedAmount: text(order.profit),
    orderBalance: text(value ?? contracts.times(contract.unit).times(price ?? 0)),
    openTakerFeeRate: order.fees.taker,
    openMakerFeeRate: order.fees.maker,
    closeTakerFeeRate: order.fees.taker,
    closeMakerFeeRate: order.fees.maker,
    status: statusOf(order),
    memo: 0,
    ctime: order.time,
    mtime: order.changedAt,
    ...(kind === OrderKind.forced && { forcedPrice: text(price) }),
    ...(order.targets && { otoOrder: attachedRecord(order) }),
  };
}

function attachedRecord({ targets, contracts }: FuturesOrder): JsonObject {
  const { takeProfit = null, stopLoss = null, contracts: part = null } = targets ?? {};
  return {
    isBatch: part ? 1 : 0,
    volume: text(part ?? contracts),
    takerProfitStatus: takeProfit !== null,
    stopLossStatus: stopLoss !== null,
    ...(takeProfit && {
      takerProfitTrigger: text(takeProfit.trigger),
      takerProfitPrice: text(takeProfit.price),
      takerProfitTagPriceTrigger: takeProfit.byMark ? 1 : 0,
    }),
    ...(stopLoss && {
      stopLossTrigger: text(stopLoss.trigger),
      stopLossPrice: text(stopLoss.price),
      stopLossTagPriceTrigger: stopLoss.byMark ? 1 : 0,
    }),
  };
}
