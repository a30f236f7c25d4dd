import {
  contractIdOf,
  type MarginMode,
  type PositionSplitMode,
  readMarginMode,
  readOrderSplitMode,
} from '@/data/futures/account';
import { precision } from '@/data/markets';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  flag,
  idOrEmpty,
  integer,
  integerOrFlag,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  requiredId,
  textOrEmpty,
} from '@/lib/read';

/** Order types, as in requests and responses. */
export const OrderTypeCode = {
  goodTillCancelled: 1,
  market: 2,
  immediateOrCancel: 3,
  fillOrKill: 4,
  postOnly: 5,
  liquidation: 6,
} as const;

export const OrderStatus = { open: 1, filled: 2, partlyFilled: 3, cancelled: 4 } as const;

/**
 * Fields that standard and trigger orders have in common, with the exchange's names. Null if the
 * exchange doesn't send them.
 */
export interface FuturesOrderBase {
  readonly id: string;
  /**
   * Whether `id` is the ID of the order, as requests need it. Some records contain only the ID of
   * the record itself.
   */
  readonly hasOrderId: boolean;
  /** 0 if the contract is unknown. The order can't be changed then. */
  readonly contractId: number;
  /** Without a separator: BTCUSDT. */
  readonly symbol: string;
  readonly base: string;
  readonly quote: string;
  readonly open: 'OPEN' | 'CLOSE' | null;
  readonly side: 'BUY' | 'SELL' | null;
  readonly positionType: MarginMode | null;
  readonly mergeSplitMode: PositionSplitMode | null;
  readonly leverageLevel: number | null;
  /** Decimal string, like all amounts. */
  readonly price: string | null;
  /** In contracts. For a market order that opens a position, the value in the quote coin. */
  readonly volume: string | null;
  /** Number of coins in one contract. */
  readonly multiplier: string | null;
  /** Time at which the order was placed, in milliseconds. */
  readonly ctime: number | null;
}

/** Take profit and stop loss of an open order. They move to its position when it is filled. */
export interface AttachedTpSl {
  /** Whether they cover only a part of the position, which is `volume` contracts. */
  readonly isBatch: boolean;
  readonly volume: string | null;
  readonly takerProfitTrigger: string | null;
  /**
   * Price that is compared with the trigger price: 1 for the mark price, otherwise the last price.
   */
  readonly takerProfitTagPriceTrigger: number | null;
  readonly stopLossTrigger: string | null;
  readonly stopLossTagPriceTrigger: number | null;
}

export interface FuturesOrder extends FuturesOrderBase {
  /** One of `OrderTypeCode`. 0 if the exchange doesn't send it. */
  readonly type: number;
  readonly status: number;
  readonly dealVolume: string | null;
  readonly avgPrice: string | null;
  /** Fee that the user has paid, as a positive number. */
  readonly tradeFee: string | null;
  readonly realizedAmount: string | null;
  /** Price at which a position was liquidated. */
  readonly forcedPrice: string | null;
  readonly pricePrecision: number | null;
  /**
   * Time of the last change, in milliseconds. For orders that have ended, the time of their end.
   */
  readonly mtime: number | null;
  readonly otoOrder: AttachedTpSl | null;
}

/** Readers of the fields in `FuturesOrderBase`, for `record`. */
export const baseFields = {
  contractId: integerOrNull,
  symbol: ((value) => textOrEmpty(value).replaceAll('-', '')) as Reader<string>,
  base: textOrEmpty,
  quote: textOrEmpty,
  open: orElse(oneOf('OPEN', 'CLOSE'), null),
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionType: optional(readMarginMode),
  mergeSplitMode: optional(readOrderSplitMode),
  leverageLevel: integerOrNull,
  price: decimalOrNull,
  volume: decimalOrNull,
  multiplier: decimalOrNull,
  ctime: integerOrNull,
};

const readAttachedFields = record({
  isBatch: orElse(integerOrFlag, 0),
  volume: decimalOrNull,
  takerProfitStatus: orElse(flag, null),
  stopLossStatus: orElse(flag, null),
  takerProfitTrigger: decimalOrNull,
  takerProfitTagPriceTrigger: orElse(integerOrFlag, null),
  stopLossTrigger: decimalOrNull,
  stopLossTagPriceTrigger: orElse(integerOrFlag, null),
});

/** Returns null if neither a take profit nor a stop loss is set. */
const readAttachedTpSl: Reader<AttachedTpSl | null> = (value) => {
  const { takerProfitStatus, stopLossStatus, isBatch, ...received } = readAttachedFields(value);
  const takerProfitTrigger = takerProfitStatus === false ? null : received.takerProfitTrigger;
  const stopLossTrigger = stopLossStatus === false ? null : received.stopLossTrigger;
  if (takerProfitTrigger === null && stopLossTrigger === null) return null;
  return { ...received, isBatch: isBatch === 1, takerProfitTrigger, stopLossTrigger };
};

const readFields = record({
  ...baseFields,
  id: idOrEmpty,
  orderId: idOrEmpty,
  type: orElse(integer, 0),
  status: orElse(integer, OrderStatus.open),
  dealVolume: decimalZeroIfMissing,
  avgPrice: decimalOrNull,
  tradeFee: decimalZeroIfMissing,
  realizedAmount: decimalZeroIfMissing,
  forcedPrice: decimalOrNull,
  pricePrecision: orElse(precision, null),
  mtime: integerOrNull,
  otoOrder: orElse(readAttachedTpSl, null),
});

/** Reads an order that has ended. It may lack an ID, as the app only displays it. */
export const readEndedFuturesOrder: Reader<FuturesOrder> = (value) => {
  const { id, orderId, ...order } = readFields(value);
  const contractId = order.contractId || contractIdOf(order.symbol);
  return { ...order, contractId, id: orderId || id, hasOrderId: orderId !== '' };
};

export const readFuturesOrder: Reader<FuturesOrder> = (value) => {
  const order = readEndedFuturesOrder(value);
  return { ...order, id: requiredId(order.id) };
};
