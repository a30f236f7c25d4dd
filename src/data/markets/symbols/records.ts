import { readMoment } from '@/lib/dates';
import {
  decimalOrNull,
  integer,
  integerOrNull,
  integerOrZero,
  list,
  optional,
  orElse,
  positiveDecimal,
  type Reader,
  record,
  sumText,
  text,
  textForm,
  unlessEmpty,
  wholeNumber,
} from '@/lib/read';
import { precision } from '../coins/Coin';

export const readPair = record({
  symbol: text,
  /** Base and quote coin, as in "BTC/USDT". */
  name: text,
  /** Decimals of a price. */
  price: unlessEmpty(precision, null),
  /** Decimals of a quantity. */
  volume: unlessEmpty(precision, null),
  /** The steps by which the order book can be merged, joined with ",". */
  depth: orElse(text, ''),
  sort: orElse(integer, 0),
  pinnedTag: orElse(integer, 0),
  /** 1 for a coin that has just been announced or listed. */
  newTag: orElse(integer, 0),
  openTime: wholeNumber,
  cTag: orElse(list(text), []),
});

/** The trading rules of a spot pair, under the exchange's own names. */
export type SpotRecord = ReturnType<typeof readPair>;

/** Empty where there is none. */
const limit = optional(sumText, '');

const readLimits = record({
  symbolPricePrecision: unlessEmpty(precision, null),
  /** The steps by which the order book can be merged. */
  depthList: orElse(list(textForm), []),
  minOrderVolume: limit,
  maxMarketVolume: limit,
  maxLimitVolume: limit,
  priceRange: decimalOrNull,
  marginCoinPrecision: orElse(precision, null),
  openTime: orElse(readMoment, 0),
  newTag: orElse(integer, 0),
  pinnedTag: orElse(integer, 0),
});

/** 0 is no bound. */
const bound: Reader<number | null> = (value) => integerOrNull(value) || null;

export const readContract = record({
  id: integer,
  /** Without a separator: BTCUSDT. */
  symbol: (value) => textForm(value).replaceAll('-', ''),
  contractName: orElse(text, ''),
  contractOtherName: orElse(text, ''),
  /** "E" for a perpetual contract. */
  contractType: orElse(text, ''),
  contractSide: integerOrNull,
  base: text,
  quote: text,
  /** Coins in one contract. */
  multiplier: positiveDecimal,
  marginCoin: orElse(text, null),
  originalCoin: orElse(text, null),
  marginRate: decimalOrNull,
  minLever: bound,
  maxLever: bound,
  capitalStartTime: integerOrZero,
  capitalFrequency: integerOrNull,
  sort: orElse(integer, 0),
  coinResultVo: optional(readLimits),
});

/** A futures contract, under the exchange's own names; what isn't known is null. */
export type ContractRecord = ReturnType<typeof readContract>;
