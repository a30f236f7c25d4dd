import type { AccountKind } from '../accountKinds';
import { Decimal, type DecimalInput, toDecimalOrZero } from '../decimal';
import { EARN_DECIMALS } from '../earn';

/** Decimal places of transfers, except those out of the earn account. */
export const TRANSFER_DECIMALS = 6;
/** The request contains the amount as a JSON number, which is exact to 15 digits only. */
const NUMBER_DIGITS = 15;

/**
 * Rounds an amount down to what a transfer can contain. Earn interest has more decimal places; all
 * of them are transferred, so that nothing remains in the account.
 */
export const roundTransferAmount = (amount: DecimalInput, from: AccountKind): Decimal =>
  toDecimalOrZero(amount)
    .toDecimalPlaces(from === 'earn' ? EARN_DECIMALS : TRANSFER_DECIMALS, Decimal.ROUND_DOWN)
    .toSignificantDigits(NUMBER_DIGITS, Decimal.ROUND_DOWN);
