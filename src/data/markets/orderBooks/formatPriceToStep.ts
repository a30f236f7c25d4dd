import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** A price with the decimals of a price step; steps of 1, 10 … round it down to their multiple. */
export function formatPriceToStep(price: string, step: string): string {
  const decimals = step.split('.')[1]?.length ?? 0;
  const size = toDecimalOrZero(step);
  if (decimals > 0 || size.isZero()) return formatDecimal(price, decimals);
  const value = toDecimalOrZero(price);
  return formatDecimal(value.minus(value.mod(size)), 0);
}
