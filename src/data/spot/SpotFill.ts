import { decimalZeroIfMissing, idOrEmpty, record, textOrEmpty, wholeNumber } from '@/lib/read';

/** Fill of one of the user's orders. */
export interface SpotFill {
  readonly id: string;
  readonly baseCoin: string;
  readonly quoteCoin: string;
  /** Null if unreadable, like all decimal fields here. */
  readonly price: string | null;
  readonly volume: string | null;
  /** Determines which of the two fees the user has paid. */
  readonly trendSide: 'BUY' | 'SELL';
  readonly buyFee: string | null;
  readonly buyFeeCoin: string;
  readonly sellFee: string | null;
  readonly sellFeeCoin: string;
  /** Milliseconds. */
  readonly ctime: number;
}

export const readSpotFill = record<SpotFill>({
  id: idOrEmpty,
  baseCoin: textOrEmpty,
  quoteCoin: textOrEmpty,
  price: decimalZeroIfMissing,
  volume: decimalZeroIfMissing,
  trendSide: (value) => (/^buy$/i.test(textOrEmpty(value)) ? 'BUY' : 'SELL'),
  buyFee: decimalZeroIfMissing,
  buyFeeCoin: textOrEmpty,
  sellFee: decimalZeroIfMissing,
  sellFeeCoin: textOrEmpty,
  ctime: wholeNumber,
});
