import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/**
 * Formats an amount with all its decimals, unless `decimals` limits them. Returns "--" for an
 * unknown amount.
 */
export const amountText = (
  amount: Decimal | string | null | undefined,
  unit: string,
  decimals?: number,
): string =>
  amount === null || amount === undefined || amount === ''
    ? '--'
    : `${formatDecimal(amount, decimals, { trimZeros: true })} ${unit}`;
