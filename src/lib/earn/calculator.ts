import { Decimal } from '../decimal';
import { EARN_DECIMALS } from './interest';

const DAYS_PER_YEAR = 365;
const DEFAULT_LOCK_DAYS = 30;
const YEARS = [1, 2, 3, 5];
const TERMS = [1, 2, 3, 4, 5];

/** `lockPeriod` is in days. Null for flexible products. */
interface CalculatorInput {
  readonly amount: Decimal;
  readonly annualRate: Decimal;
  readonly lockPeriod: number | null;
}

interface CalculatedEarnings {
  readonly days: number;
  readonly earnings: Decimal;
}

/** Returns the compound interest on `amount` after a number of terms. */
function compounded(amount: Decimal, rateOfTerm: Decimal, terms: number): Decimal {
  const growth = rateOfTerm.plus(1).pow(terms).minus(1);
  return amount.times(growth).toDecimalPlaces(EARN_DECIMALS, Decimal.ROUND_HALF_UP);
}

/**
 * Calculates earnings with compound interest: after some years for flexible products, and after
 * some consecutive terms for fixed ones.
 */
export function calculateEarnings({
  amount,
  annualRate,
  lockPeriod,
}: CalculatorInput): readonly CalculatedEarnings[] {
  if (lockPeriod === null) {
    const rate = annualRate.div(DAYS_PER_YEAR);
    return YEARS.map((years) => ({
      days: years * DAYS_PER_YEAR,
      earnings: compounded(amount, rate, years * DAYS_PER_YEAR),
    }));
  }
  const days = lockPeriod || DEFAULT_LOCK_DAYS;
  const rate = annualRate.times(days).div(DAYS_PER_YEAR);
  return TERMS.map((terms) => ({
    days: terms * days,
    earnings: compounded(amount, rate, terms),
  }));
}
