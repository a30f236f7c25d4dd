import type { Decimal } from '@/lib/decimal';

/**
 * Tolerance for requests that are meant to use the whole available amount, which can change with
 * the prices before the request arrives. 0.01 is 1 %.
 */
export const PRICE_TOLERANCE = 0.01;

/** Returns whether a request for slightly too much was meant for everything available. */
export const isMeantAsMaximum = (requested: Decimal, available: Decimal): boolean =>
  requested.gt(available) && requested.times(1 - PRICE_TOLERANCE).lte(available);
