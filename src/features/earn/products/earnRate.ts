import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** "5.25%" of 0.0525, with all its decimals or with so many; "--" for what isn't known. */
export function earnRate(rate: DecimalInput, places?: number): string {
  const percent = tryParseDecimal(rate)?.times(100);
  if (!percent) return '--';
  return `${formatDecimal(percent, places, { mode: 'round' })}%`;
}
