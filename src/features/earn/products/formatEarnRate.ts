import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/**
 * Formats 0.0525 as "5.25%", with all of its decimals or with `decimals`. Returns "--" if the rate
 * isn't known.
 */
export function formatEarnRate(rate: DecimalInput, decimals?: number): string {
  const percent = tryParseDecimal(rate)?.times(100);
  if (!percent) return '--';
  return `${formatDecimal(percent, decimals, { mode: 'round' })}%`;
}
