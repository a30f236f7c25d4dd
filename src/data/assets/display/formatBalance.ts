import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** Nothing is "0.00" in every coin, and what isn't known is "--". */
export function formatBalance(amount: DecimalInput, places: number): string {
  const value = tryParseDecimal(amount);
  return value ? formatDecimal(value, value.isZero() ? 2 : places) : '--';
}
