import {
  integer,
  integerBetween,
  integerOrNull,
  orElse,
  record,
  sumOrNull,
  text,
  textOrNull,
  unlessEmpty,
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
  mainChainName: textOrNull,
  mainChainSymbol: textOrNull,
  chainName: textOrNull,
  network: textOrNull,
  contractAddress: textOrNull,
  /** Whether deposits need a memo: without one they are lost, so it has to be readable. */
  tagType: unlessEmpty(integer, null),
  showPrecision: orElse(precision, null),
  depositOpen: unlessEmpty(integer, null),
  depositMin: sumOrNull,
  /** Confirmations until a deposit counts. */
  depositConfirm: integerOrNull,
  withdrawOpen: unlessEmpty(integer, null),
  withdrawMin: sumOrNull,
  withdrawMax: sumOrNull,
  withdrawMaxDay: sumOrNull,
  withdrawMaxDayNoAuth: sumOrNull,
  /** Addresses of the network match it. */
  regular: textOrNull,
});

/** A coin on one of its networks, under the exchange's own names; what it leaves out is null. */
export type CoinNetwork = ReturnType<typeof readCoinNetwork>;
