import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** Formats a balance. Zero is "0.00" for all coins, an unknown balance is "--". */
export function formatBalance(amount: DecimalInput, decimals: number): string {
  const value = tryParseDecimal(amount);
  return value ? formatDecimal(value, value.isZero() ? 2 : decimals) : '--';
}
