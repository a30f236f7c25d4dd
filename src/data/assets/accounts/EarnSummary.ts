import { decimalText, orElse, record } from '@/lib/read';

export interface EarnSummary {
  readonly totalAssetInUsdt: string;
  readonly totalAssetInBtc: string;
  readonly yesterdayIncome: string;
}

const amount = orElse(decimalText, '0');

export const readEarnSummary = record<EarnSummary>({
  totalAssetInUsdt: amount,
  totalAssetInBtc: amount,
  yesterdayIncome: amount,
});
