import { Decimal } from '../decimal';

/** Copied positions that come without their rates count with these, not with those of futures. */
export const COPIED_RATES = {
  keepRate: new Decimal('0.0075'),
  maxFeeRate: new Decimal('0.005'),
} as const;
