import type { AccountKind } from '../accountKinds';
import { Decimal, type DecimalInput, toDecimalOrZero } from '../decimal';
import { EARN_DECIMALS } from '../earn';

/** Transfers are exact to a millionth. */
export const TRANSFER_DECIMALS = 6;
/** The exchange takes the amount as a number only, which is exact to so many digits. */
const NUMBER_DIGITS = 15;

/** Never more than was asked for. Interest is exact to more than a millionth, and nothing of it stays behind. */
export const sentAmount = (amount: DecimalInput, from: AccountKind): Decimal =>
  toDecimalOrZero(amount)
    .toDecimalPlaces(from === 'earn' ? EARN_DECIMALS : TRANSFER_DECIMALS, Decimal.ROUND_DOWN)
    .toSignificantDigits(NUMBER_DIGITS, Decimal.ROUND_DOWN);
