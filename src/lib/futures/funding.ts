import { DAY, HOUR } from '@/lib/dates';
import { type Figure, type Given, whenKnown } from './figure';
import { type Holding, positionValue, signOf } from './Holding';

/** What a position receives; what it pays is negative. */
export const fundingPayment = (holding: Holding, markPrice: Given, rate: Given): Figure =>
  whenKnown({ value: positionValue(holding, markPrice), rate }, ({ value, rate }) =>
    signOf(holding.side).neg().times(value).times(rate),
  );

/** The first funding after `now`, in milliseconds. Hours are those of a UTC day. */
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
