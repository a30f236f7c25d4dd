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
  decimalOrZero,
  flag,
  idOrEmpty,
  integer,
  integerOrFlag,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  ownId,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';

/** What an order does: at which price, and for how long it waits. Sent and received alike. */
export const OrderCode = {
  goodTillCancelled: 1,
  market: 2,
  immediateOrCancel: 3,
  fillOrKill: 4,
  postOnly: 5,
  liquidation: 6,
} as const;

export const OrderStatus = { open: 1, filled: 2, partlyFilled: 3, cancelled: 4 } as const;

/** What standard and trigger orders have in common, under the exchange's own names. */
export interface FuturesOrderBase {
  readonly id: string;
  /** Whether requests know the order by this `id`: some records have no more than a number of their own. */
  readonly isNamed: boolean;
  /** 0 where nobody knows: then the order can't be named in a request. */
  readonly contractId: number;
  /** Without a separator: BTCUSDT. */
  readonly symbol: string;
  readonly base: string;
  readonly quote: string;
  /** These three are null where the exchange doesn't say. */
  readonly open: 'OPEN' | 'CLOSE' | null;
  readonly side: 'BUY' | 'SELL' | null;
  readonly positionType: MarginMode | null;
  /** Null where the exchange doesn't say. */
  readonly mergeSplitMode: PositionSplitMode | null;
  readonly leverageLevel: number | null;
  /** Decimal texts, like all amounts. */
  readonly price: string | null;
  /** In contracts; an opening order at market has its value in the quote coin. */
  readonly volume: string | null;
  /** Coins in one contract. */
  readonly multiplier: string | null;
  /** In milliseconds. */
  readonly ctime: number | null;
}

/** The targets that an order takes along into its position. */
export interface AttachedTpSl {
  /** True when they cover a part only, of `volume` contracts. */
  readonly isBatch: boolean;
  readonly volume: string | null;
  readonly takerProfitTrigger: string | null;
  /** Which price it waits for: 1 for the mark price. */
  readonly takerProfitTagPriceTrigger: number | null;
  readonly stopLossTrigger: string | null;
  readonly stopLossTagPriceTrigger: number | null;
}

export interface FuturesOrder extends FuturesOrderBase {
  /** One of `OrderCode`; 0 where the exchange doesn't say. */
  readonly type: number;
  readonly status: number;
  readonly dealVolume: string | null;
  readonly avgPrice: string | null;
  /** Paid: positive. */
  readonly tradeFee: string | null;
  readonly realizedAmount: string | null;
  /** Where a position was liquidated. */
  readonly forcedPrice: string | null;
  readonly pricePrecision: number | null;
  /** When it last changed, in milliseconds: once it is over, when it ended. */
  readonly mtime: number | null;
  readonly otoOrder: AttachedTpSl | null;
}

/** For `record`: the members of both kinds. */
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

const readTargets = record({
  isBatch: orElse(integerOrFlag, 0),
  volume: decimalOrNull,
  takerProfitStatus: orElse(flag, null),
  stopLossStatus: orElse(flag, null),
  takerProfitTrigger: decimalOrNull,
  takerProfitTagPriceTrigger: orElse(integerOrFlag, null),
  stopLossTrigger: decimalOrNull,
  stopLossTagPriceTrigger: orElse(integerOrFlag, null),
});

/** Without a target there is nothing attached. */
const readAttached: Reader<AttachedTpSl | null> = (value) => {
  const { takerProfitStatus, stopLossStatus, isBatch, ...sent } = readTargets(value);
  const takerProfitTrigger = takerProfitStatus === false ? null : sent.takerProfitTrigger;
  const stopLossTrigger = stopLossStatus === false ? null : sent.stopLossTrigger;
  if (takerProfitTrigger === null && stopLossTrigger === null) return null;
  return { ...sent, isBatch: isBatch === 1, takerProfitTrigger, stopLossTrigger };
};

const readFields = record({
  ...baseFields,
  id: idOrEmpty,
  orderId: idOrEmpty,
  type: orElse(integer, 0),
  status: orElse(integer, OrderStatus.open),
  dealVolume: decimalOrZero,
  avgPrice: decimalOrNull,
  tradeFee: decimalOrZero,
  realizedAmount: decimalOrZero,
  forcedPrice: decimalOrNull,
  pricePrecision: orElse(precision, null),
  mtime: integerOrNull,
  otoOrder: orElse(readAttached, null),
});

/** One that has ended may have no id: it can only be looked at. */
export const readEndedFuturesOrder: Reader<FuturesOrder> = (value) => {
  const { id, orderId, ...order } = readFields(value);
  const contractId = order.contractId || contractIdOf(order.symbol);
  return { ...order, contractId, id: orderId || id, isNamed: orderId !== '' };
};

export const readFuturesOrder: Reader<FuturesOrder> = (value) => {
  const order = readEndedFuturesOrder(value);
  return { ...order, id: ownId(order.id) };
};
