import type { EarnProductType } from '@/data/earn';
import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimalMinMax } from '@/lib/numbers';

/** Text keys. */
export const PRODUCT_TYPE_LABELS: Readonly<Record<EarnProductType, string>> = {
  FLEXIBLE: 'assets_flexible',
  FIXED: 'assets_locked',
};

/**
 * Formats an amount with two to eight decimals; further ones are cut off. Returns "--" if the
 * amount isn't known.
 */
export const formatEarnAmount = (amount: DecimalInput): string => {
  const value = tryParseDecimal(amount);
  return value ? formatDecimalMinMax(value, 8, 2, 'truncate') : '--';
};
