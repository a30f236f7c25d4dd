import {
  anything,
  integer,
  integerBetween,
  optional,
  orElse,
  record,
  text,
  textForm,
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
  sort: orElse(integer, null),
  /** Decimals of an amount; null where nobody knows. */
  showPrecision: orElse(precision, null),
});

/** What a coin looks like, under the exchange's own names. */
export type Coin = ReturnType<typeof readCoin>;

const details = orElse(optional(textForm), null);

export const readCoinNetwork = record({
  name: details,
  showName: details,
  coinTag: details,
  icon: details,
  sort: orElse(integer, null),
  tokenBase: details,
  mainChainName: details,
  mainChainSymbol: details,
  mainChainType: orElse(integer, null),
  chainName: details,
  network: details,
  contractAddress: details,
  /** Whether deposits need a memo: without one they are lost, so it has to be readable. */
  tagType: optional(integer),
  showPrecision: optional(precision),
  /** Decimals by fiat currency, such as "usd". */
  fiatPrecision: optional(anything),
  isOvercharge: orElse(integer, null),
  depositOpen: optional(integer),
  depositMin: optional(textForm),
  /** Confirmations until a deposit counts. */
  depositConfirm: orElse(integer, null),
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
