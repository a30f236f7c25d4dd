import { DAY, HOUR } from '@/lib/dates';
import { type Holding, positionValue, signOf } from './Holding';
import { type NullableDecimal, type OptionalDecimal, whenKnown } from './nullableDecimals';

/**
 * Returns the funding payment for a position. Negative if the position pays, positive if it
 * receives.
 */
export const fundingPayment = (
  holding: Holding,
  markPrice: OptionalDecimal,
  rate: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ value: positionValue(holding, markPrice), rate }, ({ value, rate }) =>
    signOf(holding.side).neg().times(value).times(rate),
  );

/**
 * Returns the time of the next funding after `now`, in epoch milliseconds. `startHour` is in UTC.
 */
export function nextFundingTime(
  startHour: number | null | undefined,
  everyHours: number | null | undefined,
  now: number,
): number | null {
  if (startHour == null || !everyHours || everyHours < 0) return null;
  const today = now - (now % DAY);
  const first = today + (startHour % 24) * HOUR;
  for (let due = first; due < today + DAY; due += everyHours * HOUR) if (due > now) return due;
  return first + DAY;
}
