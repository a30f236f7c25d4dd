import { decimalZeroIfMissing, record } from '@/lib/read';

/**
 * Total value of each account in BTC and USDT, with the exchange's field names. Null if a value
 * can't be read.
 */
export interface AccountTotals {
  /** Spot account. */
  readonly balance: string | null;
  readonly balanceUsdt: string | null;
  /** All accounts together. */
  readonly totalbalance: string | null;
  readonly totalbalanceUsdt: string | null;
  readonly futuresBalance: string | null;
  readonly futuresBalanceUsdt: string | null;
  readonly earnBalance: string | null;
  readonly earnBalanceUsdt: string | null;
  /** Copy-trading account. */
  readonly followBalance: string | null;
  readonly followBalanceUsdt: string | null;
}

export const readAccountTotals = record<AccountTotals>({
  balance: decimalZeroIfMissing,
  balanceUsdt: decimalZeroIfMissing,
  totalbalance: decimalZeroIfMissing,
  totalbalanceUsdt: decimalZeroIfMissing,
  futuresBalance: decimalZeroIfMissing,
  futuresBalanceUsdt: decimalZeroIfMissing,
  earnBalance: decimalZeroIfMissing,
  earnBalanceUsdt: decimalZeroIfMissing,
  followBalance: decimalZeroIfMissing,
  followBalanceUsdt: decimalZeroIfMissing,
});
