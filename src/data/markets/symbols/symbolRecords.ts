import { readDateTime } from '@/lib/dates';
import {
  decimalOrNull,
  integer,
  integerOrNull,
  integerZeroIfMissing,
  list,
  looseDecimal,
  optional,
  orElse,
  positiveDecimal,
  type Reader,
  record,
  scalarText,
  text,
  unlessEmpty,
  wholeNumber,
} from '@/lib/read';
import { precision } from '../coins/Coin';

export const readPair = record({
  symbol: text,
  /** Base and quote coin, as in "BTC/USDT". */
  name: text,
  /** Number of decimals of a price. */
  price: unlessEmpty(precision, null),
  /** Number of decimals of a quantity. */
  volume: unlessEmpty(precision, null),
  /** Price steps to which the order book can be merged, separated by commas. */
  depth: orElse(text, ''),
  sort: orElse(integer, 0),
  pinnedTag: orElse(integer, 0),
  /** 1 for a pair that was just announced or listed. */
  newTag: orElse(integer, 0),
  openTime: wholeNumber,
  cTag: orElse(list(text), []),
});

/** Trading rules of a spot pair, with the exchange's field names. */
export type SpotRecord = ReturnType<typeof readPair>;

/** Empty if there is no limit. */
const limit = optional(looseDecimal, '');

const readLimits = record({
  symbolPricePrecision: unlessEmpty(precision, null),
  /** Price steps to which the order book can be merged. */
  depthList: orElse(list(scalarText), []),
  minOrderVolume: limit,
  maxMarketVolume: limit,
  maxLimitVolume: limit,
  priceRange: decimalOrNull,
  marginCoinPrecision: orElse(precision, null),
  openTime: orElse(readDateTime, 0),
  newTag: orElse(integer, 0),
  pinnedTag: orElse(integer, 0),
});

/** The exchange sends 0 if there is no limit. */
const leverLimit: Reader<number | null> = (value) => integerOrNull(value) || null;

export const readContract = record({
  id: integer,
  /** Without a separator: "BTCUSDT". */
  symbol: (value) => scalarText(value).replaceAll('-', ''),
  contractName: orElse(text, ''),
  contractOtherName: orElse(text, ''),
  /** "E" for a perpetual contract. */
  contractType: orElse(text, ''),
  contractSide: integerOrNull,
  base: text,
  quote: text,
  /** Number of coins in one contract. */
  multiplier: positiveDecimal,
  marginCoin: orElse(text, null),
  originalCoin: orElse(text, null),
  marginRate: decimalOrNull,
  minLever: leverLimit,
  maxLever: leverLimit,
  capitalStartTime: integerZeroIfMissing,
  capitalFrequency: integerOrNull,
  sort: orElse(integer, 0),
  coinResultVo: optional(readLimits),
});

/** Futures contract, with the exchange's field names. Unknown values are null. */
export type ContractRecord = ReturnType<typeof readContract>;
