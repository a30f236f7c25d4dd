import { decimalOrZero, type Reader, record } from '@/lib/read';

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

/** Some sums come with their thousands set apart: "1,234.5". */
const amount: Reader<string | null> = (value) =>
  decimalOrZero(typeof value === 'string' ? value.replaceAll(',', '') : value);

export const readAccountTotals = record<AccountTotals>({
  balance: amount,
  balanceUsdt: amount,
  totalbalance: amount,
  totalbalanceUsdt: amount,
  futuresBalance: amount,
  futuresBalanceUsdt: amount,
  earnBalance: amount,
  earnBalanceUsdt: amount,
  followBalance: amount,
  followBalanceUsdt: amount,
});
