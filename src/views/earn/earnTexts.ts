import type { EarnProductType } from '@/data/earn';
import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimalMinMax } from '@/lib/numbers';

/** By the keys of their names among the texts. */
export const PRODUCT_TYPES: Readonly<Record<EarnProductType, string>> = {
  FLEXIBLE: 'assets_flexible',
  FIXED: 'assets_locked',
};

/** At least two decimals and at most eight, the others cut off; "--" for what isn't known. */
export const earnAmount = (amount: DecimalInput): string => {
  const value = tryParseDecimal(amount);
  return value ? formatDecimalMinMax(value, 8, 2, 'truncate') : '--';
};
