import {
  decimalOrNull,
  idOrEmpty,
  oneOf,
  optional,
  ownId,
  type Reader,
  record,
  textForm,
  textOrNull,
  wholeNumber,
} from '@/lib/read';

/** One spot order, open or finished. Prices and quantities are decimal texts. */
export interface SpotOrder {
  readonly id: string;
  /** Without a separator and in capitals, like the listed pairs: BTCUSDT. */
  readonly symbol: string;
  readonly side: 'BUY' | 'SELL';
  /** 1 for a limit order; others follow the market. */
  readonly type: number | null;
  readonly price: string | null;
  readonly volume: string | null;
  /** What has been filled so far. */
  readonly dealVolume: string | null;
  readonly avgPrice: string | null;
  /** In milliseconds; 0 when unknown. */
  readonly ctime: number;
  readonly status: number;
  /** For the user, in the language of the request; only the history has it. */
  readonly statusText: string | null;
}

export const LIMIT_ORDER = 1;

const readSide: Reader<SpotOrder['side']> = (value) =>
  oneOf('BUY', 'SELL')(textForm(value).toUpperCase());

/** Requests and streams name some of the members differently. */
const readFields = record({
  id: idOrEmpty,
  symbol: textForm,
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

/** One that has ended may have no id: it can only be looked at. */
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

/** Alike from requests and from the stream, which has no text for the status. */
export const readSpotOrder: Reader<SpotOrder> = (value) => {
  const order = readEndedSpotOrder(value);
  return { ...order, id: ownId(order.id), statusText: null };
};
