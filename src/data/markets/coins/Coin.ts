import {
  integer,
  integerBetween,
  integerOrNull,
  looseDecimalOrNull,
  orElse,
  record,
  text,
  textOrNull,
  unlessEmpty,
} from '@/lib/read';

/** Number of decimals of a price or an amount. No coin has more than 18. */
export const precision = integerBetween(0, 18);

/**
 * Field that the exchange fills in by hand. It may be missing or invalid, which must not hide the
 * coin.
 */
const lenientText = orElse(text, '');

export const readCoin = record({
  name: text,
  showName: lenientText,
  /** Full name, such as "Bitcoin". */
  coinTag: lenientText,
  icon: lenientText,
  sort: integerOrNull,
  /** Number of decimals of an amount. Null if unknown. */
  showPrecision: orElse(precision, null),
});

/** Display data of a coin, with the exchange's field names. */
export type Coin = ReturnType<typeof readCoin>;

export const readCoinNetwork = record({
  name: textOrNull,
  showName: textOrNull,
  coinTag: textOrNull,
  icon: textOrNull,
  sort: integerOrNull,
  mainChainName: textOrNull,
  mainChainSymbol: textOrNull,
  chainName: textOrNull,
  network: textOrNull,
  contractAddress: textOrNull,
  /**
   * Whether deposits need a memo. Without a required memo, a deposit is lost, so the network is
   * skipped if this value is invalid.
   */
  tagType: unlessEmpty(integer, null),
  showPrecision: orElse(precision, null),
  depositOpen: unlessEmpty(integer, null),
  depositMin: looseDecimalOrNull,
  /** Number of confirmations until a deposit is credited. */
  depositConfirm: integerOrNull,
  withdrawOpen: unlessEmpty(integer, null),
  withdrawMin: looseDecimalOrNull,
  withdrawMax: looseDecimalOrNull,
  withdrawMaxDay: looseDecimalOrNull,
  withdrawMaxDayNoAuth: looseDecimalOrNull,
  /** Regular expression for addresses on this network. */
  regular: textOrNull,
});

/** Coin on one of its networks, with the exchange's field names. Missing fields are null. */
export type CoinNetwork = ReturnType<typeof readCoinNetwork>;
