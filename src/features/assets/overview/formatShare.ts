import { type Decimal, divideDecimals } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

const MIN_PERCENT = '0.01';

/**
 * Formats a share as "95.0%", "5.00%" or "<0.01%". A negative value has a share of 0%, an unknown
 * one "--". `total` must leave out negative values, otherwise the shares add up to more than 100%.
 */
export function formatShare(value: Decimal | null, total: Decimal): string {
  if (!value) return '--';
  if (!value.gt(0) || !total.gt(0)) return '0%';
  const percent = divideDecimals(value.times(100), total);
  if (percent.lt(MIN_PERCENT)) return `<${formatDecimal(MIN_PERCENT, 2)}%`;
  return `${formatDecimal(percent, percent.gte(10) ? 1 : 2, { mode: 'round' })}%`;
}
