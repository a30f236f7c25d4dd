import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** What something costs, to its last digit; undefined while nobody knows. */
export const usdt = (amount: Decimal | null | undefined): string | undefined =>
  amount ? `${formatDecimal(amount, undefined)} USDT` : undefined;
