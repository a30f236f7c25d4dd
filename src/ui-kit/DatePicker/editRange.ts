import { type DateRange, endOfDay, lastMonths, startOfDay } from '@/lib/dates';
import { type DateLimits, nearestDate } from './datesWithin';

const daysFrom = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

const isSameDay = (one: Date, other: Date) =>
  startOfDay(one).getTime() === startOfDay(other).getTime();

export const isSameRange = (one: DateRange, other: DateRange) =>
  isSameDay(one.start, other.start) && isSameDay(one.end, other.end);

/** Whole days. A start after the end takes the end along, to the day after. */
export const rangeFrom = (day: Date, { end }: DateRange, { latest }: DateLimits): DateRange => {
  const nextDay = endOfDay(daysFrom(day, 1));
  return {
    start: startOfDay(day),
    end: startOfDay(day) <= end ? end : nextDay < latest ? nextDay : latest,
  };
};

/** An end before the start takes the start along. */
export const rangeUntil = (day: Date, { start }: DateRange): DateRange => ({
  start: endOfDay(day) < start ? startOfDay(day) : start,
  end: endOfDay(day),
});

/** The ranges that one tap gives, with the names of their texts. */
export const quickRanges = (today: Date, limits: DateLimits) =>
  Object.entries({
    kit_sevenDays: { start: daysFrom(today, -7), end: endOfDay(today) },
    kit_oneMonth: lastMonths(1, today),
    kit_threeMonths: lastMonths(3, today),
  }).map(([name, { start, end }]) => ({
    name,
    range: { start: nearestDate(limits, start), end: nearestDate(limits, end) },
  }));
