import { decimalText, integer, list, optional, orElse, record, text } from '@/lib/read';

/** The trading rules of a spot pair, under the exchange's own names. */
export interface SpotRecord {
  readonly symbol: string;
  /** Base and quote coin, as in "BTC/USDT". */
  readonly name: string;
  readonly showName: string;
  /** Decimals of a price. */
  readonly price: number;
  /** Decimals of a quantity. */
  readonly volume: number;
  /** The steps by which the order book can be merged, joined with ",". */
  readonly depth: string;
  readonly limitVolumeMin: string;
  readonly limitPriceMin: string;
  readonly marketBuyMin: string;
  readonly marketSellMin: string;
  readonly quoteFeeRate: string;
  readonly openQuoteFee: number;
  readonly sort: number;
  readonly pinnedTag: number;
  /** 1 for a coin that has just been announced or listed. */
  readonly newTag: number;
  readonly openTime: number;
  readonly cTag: readonly string[];
}

export const readSpotRecord = record<SpotRecord>({
  symbol: text,
  name: text,
  showName: text,
  price: integer,
  volume: integer,
  depth: optional(text, '0.01'),
  limitVolumeMin: decimalText,
  limitPriceMin: decimalText,
  marketBuyMin: decimalText,
  marketSellMin: decimalText,
  quoteFeeRate: orElse(decimalText, '0'),
  openQuoteFee: integer,
  sort: integer,
  pinnedTag: optional(integer, 0),
  newTag: optional(integer, 0),
  openTime: optional(integer, 0),
  cTag: optional(list(text), []),
});
