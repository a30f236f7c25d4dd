import { decimalOrZero, idOrEmpty, record, textOrEmpty, wholeNumber } from '@/lib/read';

/** One executed trade of the user's. */
export interface SpotFill {
  readonly id: string;
  readonly baseCoin: string;
  readonly quoteCoin: string;
  /** These are null where they can't be read. */
  readonly price: string | null;
  readonly volume: string | null;
  /** It decides which of the fees was paid. */
  readonly trendSide: 'BUY' | 'SELL';
  readonly buyFee: string | null;
  readonly buyFeeCoin: string;
  readonly sellFee: string | null;
  readonly sellFeeCoin: string;
  /** In milliseconds. */
  readonly ctime: number;
}

export const readSpotFill = record<SpotFill>({
  id: idOrEmpty,
  baseCoin: textOrEmpty,
  quoteCoin: textOrEmpty,
  price: decimalOrZero,
  volume: decimalOrZero,
  trendSide: (value) => (/^buy$/i.test(textOrEmpty(value)) ? 'BUY' : 'SELL'),
  buyFee: decimalOrZero,
  buyFeeCoin: textOrEmpty,
  sellFee: decimalOrZero,
  sellFeeCoin: textOrEmpty,
  ctime: wholeNumber,
});
