import {
  decimalOrNull,
  idOrEmpty,
  oneOf,
  optional,
  type Reader,
  record,
  requiredId,
  scalarText,
  textOrNull,
  wholeNumber,
} from '@/lib/read';

/** Spot order, open or finished. Prices and quantities are decimal strings. */
export interface SpotOrder {
  readonly id: string;
  /** In capitals and without a separator, as in the list of pairs: BTCUSDT. */
  readonly symbol: string;
  readonly side: 'BUY' | 'SELL';
  /** 1 for a limit order, anything else for a market order. */
  readonly type: number | null;
  readonly price: string | null;
  /** In the base coin, also for market buys. */
  readonly volume: string | null;
  /** Volume filled so far. */
  readonly dealVolume: string | null;
  readonly avgPrice: string | null;
  /** Milliseconds, or 0 if unknown. */
  readonly ctime: number;
  /** 2 if filled, 3 if partly filled, 4 if cancelled. See also `CANCELLED_STATUSES`. */
  readonly status: number;
  /** Status as displayed, in the language of the request. Only the order history contains it. */
  readonly statusText: string | null;
}

export const LIMIT_ORDER = 1;

const readSide: Reader<SpotOrder['side']> = (value) =>
  oneOf('BUY', 'SELL')(scalarText(value).toUpperCase());

/** Responses and stream messages have different names for some fields. */
const readFields = record({
  id: idOrEmpty,
  symbol: scalarText,
  side: readSide,
  type: optional(wholeNumber),
  price: decimalOrNull,
  volume: decimalOrNull,
  deal_volume: decimalOrNull,
  dealVolume: decimalOrNull,
  avg_price: decimalOrNull,
  avgPrice: decimalOrNull,
  time_long: optional(wholeNumber),
  timeLong: optional(wholeNumber),
  ctime: optional(wholeNumber),
  status: wholeNumber,
  status_text: textOrNull,
  statusText: textOrNull,
});

/** Reads a finished order. Its ID may be empty: such an order can only be displayed. */
export const readEndedSpotOrder: Reader<SpotOrder> = (value) => {
  const order = readFields(value);
  return {
    id: order.id,
    symbol: order.symbol.replace(/[/-]/g, '').toUpperCase(),
    side: order.side,
    type: order.type,
    price: order.price,
    volume: order.volume,
    dealVolume: order.deal_volume ?? order.dealVolume,
    avgPrice: order.avg_price ?? order.avgPrice,
    ctime: order.time_long ?? order.timeLong ?? order.ctime ?? 0,
    status: order.status,
    statusText: order.status_text ?? order.statusText,
  };
};

/**
 * Reads an open order. Leaves out the status text, which stream messages lack, so that responses
 * and stream messages give the same result.
 */
export const readSpotOrder: Reader<SpotOrder> = (value) => {
  const order = readEndedSpotOrder(value);
  return { ...order, id: requiredId(order.id), statusText: null };
};
