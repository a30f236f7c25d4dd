import { findCoin } from '@/data/markets';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  looseDecimal,
  optional,
  orElse,
  type Reader,
  record,
  strictDecimalOrZero,
  text,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';

/** The user's balance of one coin, and how the coin can be moved. Amounts are decimal strings. */
export interface CoinBalance {
  /** Name by which the exchange identifies the coin. Use it to look up coins. */
  readonly coinName: string;
  /** Only for display: a renamed coin can have the `coinName` of another coin as its `showName`. */
  readonly showName: string;
  readonly fullName: string;
  /** Total, including frozen amounts. The exchange sends it under both names. */
  readonly allBalance: string;
  readonly totalBalance: string;
  /** Available amount. */
  readonly normalBalance: string;
  /** Amount frozen by open orders and withdrawals. */
  readonly lockBalance: string;
  /** Value of `totalBalance` in BTC and in USDT. */
  readonly btcValuatin: string;
  readonly usdtValuatin: string;
  /** Value of `allBalance` in USDT. */
  readonly allUsdtValuatin: string;
  /** Average purchase price in USDT; null if the exchange doesn't know it. */
  readonly avgCost: string | null;
  readonly isFiat: boolean;
  readonly sort: number;
  /** 1 if deposits are possible. The next two fields work the same way. */
  readonly depositOpen: number;
  readonly withdrawOpen: number;
  readonly innerTransferOpen: number;
  /** Null if it can't be read, like `innerTransferFee`. */
  readonly depositMin: string | null;
  /** Fee for paying another user. */
  readonly innerTransferFee: string | null;
  /** The exchange's notes for withdrawals of this coin. */
  readonly withdrawNotes: string;
}

/** The exchange sends an empty text while it has no price for the coin. */
const valuation = orElse(optional(looseDecimal, '0'), '');

/**
 * Fails if a balance can't be read, so that the coin is hidden instead of displayed with a zero
 * balance.
 */
const readFields = record({
  coinName: text,
  fullName: textOrEmpty,
  allBalance: strictDecimalOrZero,
  total_balance: strictDecimalOrZero,
  normal_balance: strictDecimalOrZero,
  lock_balance: strictDecimalOrZero,
  btcValuatin: valuation,
  usdtValuatin: valuation,
  allUsdtValuatin: valuation,
  avgCost: decimalOrNull,
  isFiat: wholeNumber,
  sort: wholeNumber,
  depositOpen: wholeNumber,
  withdrawOpen: wholeNumber,
  innerTransferOpen: wholeNumber,
  depositMin: decimalZeroIfMissing,
  innerTransferFee: decimalZeroIfMissing,
  symbol_withdraw_msg: textOrEmpty,
});

export const readCoinBalance: Reader<CoinBalance> = (value) => {
  const {
    total_balance: totalBalance,
    normal_balance: normalBalance,
    lock_balance: lockBalance,
    symbol_withdraw_msg: withdrawNotes,
    isFiat,
    ...balance
  } = readFields(value);
  return {
    ...balance,
    showName: findCoin(balance.coinName)?.showName || balance.coinName,
    totalBalance,
    normalBalance,
    lockBalance,
    withdrawNotes,
    isFiat: isFiat === 1,
  };
};
