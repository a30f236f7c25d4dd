import { decimalOrZero, record } from '@/lib/read';

/** What each account is worth as a whole, in BTC and in USDT, under the exchange's own names. */
export interface AccountTotals {
  /** The spot account. */
  readonly balance: string | null;
  readonly balanceUsdt: string | null;
  /** All accounts together. */
  readonly totalbalance: string | null;
  readonly totalbalanceUsdt: string | null;
  readonly futuresBalance: string | null;
  readonly futuresBalanceUsdt: string | null;
  readonly earnBalance: string | null;
  readonly earnBalanceUsdt: string | null;
  /** The copy-trading account. */
  readonly followBalance: string | null;
  readonly followBalanceUsdt: string | null;
}

export const readAccountTotals = record<AccountTotals>({
  balance: decimalOrZero,
  balanceUsdt: decimalOrZero,
  totalbalance: decimalOrZero,
  totalbalanceUsdt: decimalOrZero,
  futuresBalance: decimalOrZero,
  futuresBalanceUsdt: decimalOrZero,
  earnBalance: decimalOrZero,
  earnBalanceUsdt: decimalOrZero,
  followBalance: decimalOrZero,
  followBalanceUsdt: decimalOrZero,
});
