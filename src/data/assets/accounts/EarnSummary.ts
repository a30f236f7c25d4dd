import { decimalOrZero, record } from '@/lib/read';

/** What the earn account is worth and has earned; null is what can't be read. */
export const readEarnSummary = record({
  totalAssetInUsdt: decimalOrZero,
  totalAssetInBtc: decimalOrZero,
  /** In USDT. */
  yesterdayIncome: decimalOrZero,
});
