import { Decimal } from '../decimal';

/** The exchange takes the amount as a number only, which is exact to so many digits. */
const NUMBER_DIGITS = 15;

/** Never more than was asked for. */
export const redemptionSent = (amount: Decimal): Decimal =>
  amount.toSignificantDigits(NUMBER_DIGITS, Decimal.ROUND_DOWN);

/** The whole, cut for its way, still means the whole: nothing stays behind. */
export const isWhole = (amount: Decimal, total: Decimal): boolean =>
  redemptionSent(amount).eq(redemptionSent(total));

/** What leaves a position when so much of it is asked for. */
export const redeemedOf = (amount: Decimal, total: Decimal): Decimal =>
  isWhole(amount, total) ? total : redemptionSent(amount);
