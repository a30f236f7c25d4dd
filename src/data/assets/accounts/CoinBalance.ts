import { findCoin } from '@/data/markets';
import {
  amountText,
  decimalOrNull,
  decimalOrZero,
  optional,
  orElse,
  type Reader,
  record,
  sumText,
  text,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';

/** What the user has of one coin, and whether and how it moves in and out. Amounts are decimal texts. */
export interface CoinBalance {
  /** What the exchange knows it by, and everything is looked up by. */
  readonly coinName: string;
  /** For the user's eyes only: a renamed coin can show the `coinName` of another one. */
  readonly showName: string;
  readonly fullName: string;
  /** Everything, frozen amounts included. */
  readonly allBalance: string;
  readonly totalBalance: string;
  /** What can be spent. */
  readonly normalBalance: string;
  /** Frozen by open orders and withdrawals. */
  readonly lockBalance: string;
  /** What `totalBalance` is worth in BTC and in USDT. */
  readonly btcValuatin: string;
  readonly usdtValuatin: string;
  /** What `allBalance` is worth in USDT. */
  readonly allUsdtValuatin: string;
  /** In USDT; null when the exchange doesn't know it. */
  readonly avgCost: string | null;
  readonly isFiat: boolean;
  readonly sort: number;
  /** 1 when it can be done. */
  readonly depositOpen: number;
  readonly withdrawOpen: number;
  readonly innerTransferOpen: number;
  /** Null where it can't be read, as is the next one. */
  readonly depositMin: string | null;
  /** What paying another user costs. */
  readonly innerTransferFee: string | null;
  /** What to mind when it is withdrawn, in the exchange's words. */
  readonly withdrawNotes: string;
}

/** Sent empty while the exchange knows no price. */
const worth = orElse(optional(sumText, '0'), '');

/** A balance that can't be read hides the coin: it is not taken for nothing. */
const readFields = record({
  coinName: text,
  fullName: textOrEmpty,
  allBalance: amountText,
  total_balance: amountText,
  normal_balance: amountText,
  lock_balance: amountText,
  btcValuatin: worth,
  usdtValuatin: worth,
  allUsdtValuatin: worth,
  avgCost: decimalOrNull,
  isFiat: wholeNumber,
  sort: wholeNumber,
  depositOpen: wholeNumber,
  withdrawOpen: wholeNumber,
  innerTransferOpen: wholeNumber,
  depositMin: decimalOrZero,
  innerTransferFee: decimalOrZero,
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
