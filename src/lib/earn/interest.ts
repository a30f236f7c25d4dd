import { Decimal } from '../decimal';

/** Decimals of all amounts and interest in Earn. Interest that is paid is rounded down. */
export const EARN_DECIMALS = 8;

const DAYS_PER_YEAR = 365;

const roundDown = (amount: Decimal) => amount.toDecimalPlaces(EARN_DECIMALS, Decimal.ROUND_DOWN);

/** Returns the simple interest for one term. `annualRate` is a fraction: 0.05 is 5 %. */
export const termInterest = (principal: Decimal, annualRate: Decimal, days: number): Decimal =>
  roundDown(principal.times(annualRate).times(days).div(DAYS_PER_YEAR));

/**
 * Returns the interest for one day, if the amount was invested all day. Also used to estimate
 * future earnings.
 */
export const dayInterest = (amount: Decimal, annualRate: Decimal): Decimal =>
  termInterest(amount, annualRate, 1);
