import { DAY } from '@/lib/dates';
import { Decimal, maxDecimal } from '../decimal';

const COIN_DECIMALS = 8;

/** Duration of the lock after a security change, see `isWithdrawalLocked`. */
export const WITHDRAWAL_LOCK_MS = DAY;

/** Withdrawal that uses up the allowance, with its value in USDT at the time of the request. */
export interface WithdrawnValue {
  readonly time: number;
  readonly value: Decimal;
}

/** Returns the value of all withdrawals of the last 24 hours, in USDT. */
export const withdrawnWithinDay = (withdrawals: readonly WithdrawnValue[], now: number): Decimal =>
  withdrawals
    .filter(({ time }) => now - time < DAY)
    .reduce((sum, { value }) => sum.plus(value), new Decimal(0));

/**
 * Converts the 24-hour allowance from USDT into a coin. `price` is the price of the coin in USDT.
 */
export function allowanceInCoin(allowance: Decimal, withdrawn: Decimal, price: Decimal) {
  const inCoin = (value: Decimal) =>
    value.div(price).toDecimalPlaces(COIN_DECIMALS, Decimal.ROUND_DOWN);
  return {
    total: inCoin(allowance),
    remaining: inCoin(maxDecimal(allowance.minus(withdrawn), new Decimal(0))),
  };
}

/**
 * Limits in USDT for withdrawals that need no verification code, because the address or the user is
 * trusted.
 */
export interface QuickLimits {
  readonly perWithdrawal: Decimal;
  readonly perDay: Decimal;
}

export const fitsQuickLimits = (
  value: Decimal,
  sentWithoutVerification: Decimal,
  { perWithdrawal, perDay }: QuickLimits,
): boolean => value.lte(perWithdrawal) && sentWithoutVerification.plus(value).lte(perDay);

/**
 * Returns whether withdrawals are locked: for 24 hours after the user has changed the password,
 * email address, phone number or authenticator.
 */
export const isWithdrawalLocked = (changedAt: number | null, now: number): boolean =>
  changedAt !== null && now - changedAt < WITHDRAWAL_LOCK_MS;
