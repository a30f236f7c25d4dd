import { decimalZeroIfMissing, record } from '@/lib/read';

/** Value and income of the earn account. Null if a value can't be read. */
export const readEarnSummary = record({
  totalAssetInUsdt: decimalZeroIfMissing,
  totalAssetInBtc: decimalZeroIfMissing,
  /** In USDT. */
  yesterdayIncome: decimalZeroIfMissing,
});
