import { amountText, idOrEmpty, integer, optional, record, text } from '@/lib/read';

/** One executed trade of the user's. */
export interface SpotFill {
  readonly id: string;
  readonly baseCoin: string;
  readonly quoteCoin: string;
  readonly price: string;
  readonly volume: string;
  /** "BUY" or "SELL": it decides which of the fees was paid. */
  readonly trendSide: string;
  readonly buyFee: string;
  readonly buyFeeCoin: string;
  readonly sellFee: string;
  readonly sellFeeCoin: string;
  /** In milliseconds. */
  readonly ctime: number;
}

const name = optional(text, '');

export const readSpotFill = record<SpotFill>({
  id: idOrEmpty,
  baseCoin: name,
  quoteCoin: name,
  price: amountText,
  volume: amountText,
  trendSide: name,
  buyFee: amountText,
  buyFeeCoin: name,
  sellFee: amountText,
  sellFeeCoin: name,
  ctime: optional(integer, 0),
});
