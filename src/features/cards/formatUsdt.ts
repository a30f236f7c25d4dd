import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

/** Formats an amount without rounding. Returns undefined if it is unknown. */
export const formatUsdt = (amount: Decimal | null | undefined): string | undefined =>
  amount ? `${formatDecimal(amount, undefined)} USDT` : undefined;
