import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** With all its digits, unless `places` cuts them; "--" for what isn't known. */
export const amountText = (
  amount: Decimal | string | null | undefined,
  unit: string,
  places?: number,
): string =>
  amount === null || amount === undefined || amount === ''
    ? '--'
    : `${formatDecimal(amount, places, { trimZeros: true })} ${unit}`;
