import { decimalOrNull, record } from '@/lib/read';

/** What the earn account is worth and has earned; null is what the exchange doesn't say. */
export const readEarnSummary = record({
  totalAssetInUsdt: decimalOrNull,
  totalAssetInBtc: decimalOrNull,
  /** In USDT. */
  yesterdayIncome: decimalOrNull,
});
