import { Decimal } from '../decimal';

/** What is paid and what is estimated has so many, and is never rounded up. */
export const EARN_DECIMALS = 8;

const DAYS = 365;

const paid = (amount: Decimal) => amount.toDecimalPlaces(EARN_DECIMALS, Decimal.ROUND_DOWN);

/** Of one term: nothing is added to the principal on the way. The rate is a fraction: 0.05 is 5 %. */
export const termInterest = (principal: Decimal, annualRate: Decimal, days: number): Decimal =>
  paid(principal.times(annualRate).times(days).div(DAYS));

/** Of one day: for what was there all day, and as the estimate of what an amount will earn. */
export const dayInterest = (amount: Decimal, annualRate: Decimal): Decimal =>
  termInterest(amount, annualRate, 1);
