import { optional, orElse, record, textForm, textOrEmpty } from '@/lib/read';

/** The last 24 hours of a symbol as lists show them: decimal texts, as they came. */
export interface Ticker {
  /** The last price. */
  readonly close: string;
  /** The change in per cent. */
  readonly rose: string;
  readonly high: string;
  readonly low: string;
  /** Turnover in the quote coin, for contracts before their multiplier. */
  readonly amount: string;
}

/** All that the exchange says of one symbol; what doesn't apply is an empty text. */
export interface FullTicker extends Ticker {
  /** False for what is known from earlier, until the exchange tells how things stand now. */
  readonly isLive: boolean;
  /** When the exchange last told it, by the phone's clock. */
  readonly heardAt: number;
  readonly open: string;
  readonly vol: string;
  readonly rose24: string;
  readonly base: string;
  readonly quote: string;
  /** The mark price. */
  readonly signPrice: string;
  readonly indexPrice: string;
  readonly fundingRateLast: string;
  readonly fundingRateNext: string;
}

const readFields = record({
  open: textOrEmpty,
  close: textOrEmpty,
  high: textOrEmpty,
  low: textOrEmpty,
  vol: textOrEmpty,
  amount: textOrEmpty,
  rose: orElse(optional(textForm, '0'), ''),
  rose24: textOrEmpty,
  base: textOrEmpty,
  quote: textOrEmpty,
  sign_price: textOrEmpty,
  index_price: textOrEmpty,
  funding_rate_last: textOrEmpty,
  funding_rate_next: textOrEmpty,
  admin_fund_rate_source: textOrEmpty,
  last_fund_rate_third: textOrEmpty,
});

/** A symbol's own channel. */
export function readTicker(tick: unknown): FullTicker {
  const {
    sign_price: signPrice,
    index_price: indexPrice,
    funding_rate_last: ownRate,
    funding_rate_next: fundingRateNext,
    last_fund_rate_third: foreignRate,
    admin_fund_rate_source: source,
    ...ticker
  } = readFields(tick);
  const fundingRateLast = source.includes('third') ? foreignRate : ownRate;
  return {
    ...ticker,
    isLive: true,
    heardAt: Date.now(),
    signPrice,
    indexPrice,
    fundingRateLast,
    fundingRateNext,
  };
}

/**
 * The channel of many symbols: "change,price,high,low,turnover". What there is nothing of yet is empty; null
 * for a broken entry.
 */
export function readShortTicker(entry: unknown): Ticker | null {
  const [rose = '', close = '', high = '', low = '', amount] = String(entry).split(',');
  if (amount === undefined) return null;
  return { rose, close, high, low, amount };
}

export const isSameTicker = (one: Ticker | undefined, other: Ticker) =>
  one?.close === other.close &&
  one.amount === other.amount &&
  one.rose === other.rose &&
  one.high === other.high &&
  one.low === other.low;
