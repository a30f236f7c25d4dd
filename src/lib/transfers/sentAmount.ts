import { Decimal, type DecimalInput, toDecimalOrZero } from '../decimal';

/** Transfers are exact to a millionth. */
export const TRANSFER_DECIMALS = 6;
/** The exchange takes the amount as a number only, which is exact to so many digits. */
const NUMBER_DIGITS = 15;

/** Never more than was asked for. */
export const sentAmount = (amount: DecimalInput): Decimal =>
  toDecimalOrZero(amount)
    .toDecimalPlaces(TRANSFER_DECIMALS, Decimal.ROUND_DOWN)
    .toSignificantDigits(NUMBER_DIGITS, Decimal.ROUND_DOWN);
