import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal, localizeDecimalPoint } from '@/lib/numbers';

/** Formats an amount: "1,500.5". An unknown amount is "--", not 0. */
export const amountText = (amount: string | null): string =>
  amount === null ? '--' : formatDecimal(amount, 2, { trimZeros: true });

/** Formats a rate as a percentage, without rounding: 0.0002 is "0.02%". */
export function rateText(rate: string | null): string {
  const value = rate === null ? null : tryParseDecimal(rate);
  return value ? `${localizeDecimalPoint(value.times(100).toString())}%` : '-';
}
