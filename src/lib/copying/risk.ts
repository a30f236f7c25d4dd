import { Decimal } from '../decimal';

/**
 * Default rates for copied positions whose rates are missing. They differ from the defaults of
 * futures.
 */
export const DEFAULT_COPY_RATES = {
  keepRate: new Decimal('0.0075'),
  maxFeeRate: new Decimal('0.005'),
} as const;
