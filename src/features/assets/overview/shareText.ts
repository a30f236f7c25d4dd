import { type Decimal, divideDecimals } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

const LEAST = '0.01';

/**
 * "95.0%", "5.00%", "<0.01%": what is negative has no share, and takes none from the others. What
 * isn't known is "--".
 */
export function shareText(value: Decimal | null, total: Decimal): string {
  if (!value) return '--';
  if (!value.gt(0) || !total.gt(0)) return '0%';
  const share = divideDecimals(value.times(100), total);
  if (share.lt(LEAST)) return `<${formatDecimal(LEAST, 2)}%`;
  return `${formatDecimal(share, share.gte(10) ? 1 : 2, { mode: 'round' })}%`;
}
