import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal, localizeDecimalPoint } from '@/lib/numbers';

/** "1,500.5"; an amount that isn't known is no nought. */
export const amountText = (amount: string | null): string =>
  amount === null ? '--' : formatDecimal(amount, 2, { trimZeros: true });

/** 0.0002 is "0.02%", digit for digit. */
export function rateText(rate: string | null): string {
  const value = rate === null ? null : tryParseDecimal(rate);
  return value ? `${localizeDecimalPoint(value.times(100).toString())}%` : '-';
}
