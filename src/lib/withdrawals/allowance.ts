import { DAY } from '@/lib/dates';
import { Decimal, maxDecimal } from '../decimal';

const COIN_DECIMALS = 8;

/** How long what has left counts, and how long nothing leaves after a change of the proofs. */
export const WITHDRAWAL_DAY = DAY;

/** Something that has left or waits to, with what it was worth in USDT at that moment. */
export interface SentValue {
  readonly time: number;
  readonly value: Decimal;
}

/** What has left in the last 24 hours, in USDT. */
export const sentWithinDay = (sent: readonly SentValue[], now: number): Decimal =>
  sent
    .filter(({ time }) => now - time < DAY)
    .reduce((sum, { value }) => sum.plus(value), new Decimal(0));

/** The allowance of 24 hours in a coin, of which one costs `price` USDT. */
export function allowanceInCoin(allowance: Decimal, sent: Decimal, price: Decimal) {
  const inCoin = (value: Decimal) =>
    value.div(price).toDecimalPlaces(COIN_DECIMALS, Decimal.ROUND_DOWN);
  return {
    whole: inCoin(allowance),
    left: inCoin(maxDecimal(allowance.minus(sent), new Decimal(0))),
  };
}

/** How much leaves for trusted targets without proof, in USDT. */
export interface QuickLimits {
  readonly perWithdrawal: Decimal;
  readonly perDay: Decimal;
}

export const fitsQuickLimits = (
  value: Decimal,
  sentWithoutProof: Decimal,
  { perWithdrawal, perDay }: QuickLimits,
): boolean => value.lte(perWithdrawal) && sentWithoutProof.plus(value).lte(perDay);

/** After a new password, e-mail, phone or authenticator nothing leaves for a day. */
export const isPaused = (changedAt: number | null, now: number): boolean =>
  changedAt !== null && now - changedAt < DAY;
