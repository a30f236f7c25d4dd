import { Decimal } from '../decimal';

/**
 * The exchange accepts the amount only as a JSON number, which is exact up to this number of
 * digits.
 */
const NUMBER_DIGITS = 15;

/**
 * Returns the amount for the request. Rounded down, so that it is never more than the user wants.
 */
export const roundRedemption = (amount: Decimal): Decimal =>
  amount.toSignificantDigits(NUMBER_DIGITS, Decimal.ROUND_DOWN);

/**
 * Returns whether `amount` means the whole position. Compares both as they would be sent, so that
 * no remainder is left behind.
 */
export const isFullRedemption = (amount: Decimal, total: Decimal): boolean =>
  roundRedemption(amount).eq(roundRedemption(total));

/** Returns how much is deducted from a position when the user redeems `amount`. */
export const redeemedAmount = (amount: Decimal, total: Decimal): Decimal =>
  isFullRedemption(amount, total) ? total : roundRedemption(amount);
