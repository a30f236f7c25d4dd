import { Decimal } from '../decimal';
import { EARN_DECIMALS } from './interest';

const DAYS = 365;
const USUAL_LOCK_PERIOD = 30;
const YEARS = [1, 2, 3, 5];
const TERMS = [1, 2, 3, 4, 5];

/** `lockPeriod` in days; null for a flexible product. */
interface CalculatorInput {
  readonly amount: Decimal;
  readonly annualRate: Decimal;
  readonly lockPeriod: number | null;
}

interface CalculatedEarnings {
  readonly days: number;
  readonly earnings: Decimal;
}

/** What an amount earns until then when all interest earns too: paid daily, or after each term. */
function compounded(amount: Decimal, rateOfTerm: Decimal, terms: number): Decimal {
  const growth = rateOfTerm.plus(1).pow(terms).minus(1);
  return amount.times(growth).toDecimalPlaces(EARN_DECIMALS, Decimal.ROUND_HALF_UP);
}

/** The earnings of some years, or of some terms in a row. */
export function calculateEarnings({
  amount,
  annualRate,
  lockPeriod,
}: CalculatorInput): readonly CalculatedEarnings[] {
  if (lockPeriod === null) {
    const rate = annualRate.div(DAYS);
    return YEARS.map((years) => ({
      days: years * DAYS,
      earnings: compounded(amount, rate, years * DAYS),
    }));
  }
  const days = lockPeriod || USUAL_LOCK_PERIOD;
  const rate = annualRate.times(days).div(DAYS);
  return TERMS.map((terms) => ({
    days: terms * days,
    earnings: compounded(amount, rate, terms),
  }));
}
