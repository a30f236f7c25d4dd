import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/**
 * Formats an amount with all its decimals, unless `places` limits them. Returns "--" for an unknown
 * amount.
 */
export const amountText = (
  amount: Decimal | string | null | undefined,
  unit: string,
  places?: number,
): string =>
  amount === null || amount === undefined || amount === ''
    ? '--'
    : `${formatDecimal(amount, places, { trimZeros: true })} ${unit}`;
