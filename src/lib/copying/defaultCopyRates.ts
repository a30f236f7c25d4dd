import { Decimal } from '../decimal';

/**
 * Maintenance margin rate and fee rate for copied positions whose rates are missing. Higher than
 * the defaults of futures.
 */
export const DEFAULT_COPY_RATES = {
  keepRate: new Decimal('0.0075'),
  maxFeeRate: new Decimal('0.005'),
} as const;
