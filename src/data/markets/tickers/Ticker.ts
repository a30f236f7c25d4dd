import { optional, orElse, record, scalarText, textOrEmpty } from '@/lib/read';

/** Figures of the last 24 hours, as lists show them. Decimal strings as the exchange sends them. */
export interface Ticker {
  /** Last price. */
  readonly close: string;
  /** Price change in percent. */
  readonly rose: string;
  readonly high: string;
  readonly low: string;
  /**
   * Turnover in the quote coin. For contracts, it must still be multiplied by the contract size.
   */
  readonly amount: string;
}

/** Everything that the exchange sends about one symbol. Fields that don't apply are empty. */
export interface FullTicker extends Ticker {
  /** False if the data may be stale, for example while the stream is disconnected. */
  readonly isLive: boolean;
  /**
   * Time at which the exchange last sent this data, by the phone's clock. 0 if only the figures
   * from a list are known.
   */
  readonly receivedAt: number;
  readonly open: string;
  readonly vol: string;
  readonly rose24: string;
  readonly base: string;
  readonly quote: string;
  /** Mark price. */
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
  rose: orElse(optional(scalarText, '0'), ''),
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

/** Reads a message from the channel of a single symbol. */
export function readTicker(tick: unknown): FullTicker {
  const {
    sign_price: signPrice,
    index_price: indexPrice,
    funding_rate_last: ownRate,
    funding_rate_next: fundingRateNext,
    last_fund_rate_third: thirdPartyRate,
    admin_fund_rate_source: source,
    ...ticker
  } = readFields(tick);
  const fundingRateLast = source.includes('third') ? thirdPartyRate : ownRate;
  return {
    ...ticker,
    isLive: true,
    receivedAt: Date.now(),
    signPrice,
    indexPrice,
    fundingRateLast,
    fundingRateNext,
  };
}

/**
 * Reads an entry from the common channel of many symbols: "change,price,high,low,turnover". Values
 * that don't exist yet are empty. Returns null if the entry is broken.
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
