import {
  anything,
  integer,
  integerBetween,
  integerOrNull,
  optional,
  orElse,
  record,
  text,
  textForm,
  textOrNull,
} from '@/lib/read';

/** How many decimals a price or an amount has. The smallest unit of any coin is 18 places down. */
export const precision = integerBetween(0, 18);

/** What the exchange may leave out or fill in by hand: it never hides the coin. */
const note = orElse(text, '');

export const readCoin = record({
  name: text,
  showName: note,
  /** The full name: "Bitcoin". */
  coinTag: note,
  icon: note,
  sort: integerOrNull,
  /** Decimals of an amount; null where nobody knows. */
  showPrecision: orElse(precision, null),
});

/** What a coin looks like, under the exchange's own names. */
export type Coin = ReturnType<typeof readCoin>;

export const readCoinNetwork = record({
  name: textOrNull,
  showName: textOrNull,
  coinTag: textOrNull,
  icon: textOrNull,
  sort: integerOrNull,
  tokenBase: textOrNull,
  mainChainName: textOrNull,
  mainChainSymbol: textOrNull,
  mainChainType: integerOrNull,
  chainName: textOrNull,
  network: textOrNull,
  contractAddress: textOrNull,
  /** Whether deposits need a memo: without one they are lost, so it has to be readable. */
  tagType: optional(integer),
  showPrecision: optional(precision),
  /** Decimals by fiat currency, such as "usd". */
  fiatPrecision: optional(anything),
  isOvercharge: integerOrNull,
  depositOpen: optional(integer),
  depositMin: optional(textForm),
  /** Confirmations until a deposit counts. */
  depositConfirm: integerOrNull,
  withdrawOpen: optional(integer),
  withdrawMin: optional(textForm),
  withdrawMax: optional(textForm),
  withdrawMaxDay: optional(textForm),
  withdrawMaxDayNoAuth: optional(textForm),
  /** Addresses of the network match it. */
  regular: optional(textForm),
});

/** A coin on one of its networks, under the exchange's own names; what it leaves out is null. */
export type CoinNetwork = ReturnType<typeof readCoinNetwork>;
