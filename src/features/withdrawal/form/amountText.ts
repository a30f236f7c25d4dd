import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** An amount with all the digits that count; "--" for what isn't known. */
export const amountText = (amount: Decimal | string | null | undefined, unit: string): string =>
  amount === null || amount === undefined || amount === ''
    ? '--'
    : `${formatDecimal(amount, undefined, { trimZeros: true })} ${unit}`;
