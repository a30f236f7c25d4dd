import { type DateRange, daysInMonth, endOfDay, lastMonths, startOfDay } from '@/lib/dates';

/** Returns the start of the day that is `days` after the date. */
const addDays = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

const isSameDay = (one: Date, other: Date) =>
  startOfDay(one).getTime() === startOfDay(other).getTime();

export const isSameRange = (one: DateRange, other: DateRange) =>
  isSameDay(one.start, other.start) && isSameDay(one.end, other.end);

/**
 * Returns the range with a new start. If the range would end before it, the end moves to the day
 * after the new start, but not beyond the limits.
 */
export const withRangeStart = (
  day: Date,
  { end }: DateRange,
  { latest }: DateLimits,
): DateRange => {
  const nextDay = endOfDay(addDays(day, 1));
  return {
    start: startOfDay(day),
    end: startOfDay(day) <= end ? end : nextDay < latest ? nextDay : latest,
  };
};

/**
 * Returns the range with a new end. If the range would start after it, the start moves to the day
 * of the new end.
 */
export const withRangeEnd = (day: Date, { start }: DateRange): DateRange => ({
  start: endOfDay(day) < start ? startOfDay(day) : start,
  end: endOfDay(day),
});

/** Returns the ranges that the user can select with one tap. `name` is the key of the label. */
export const quickRanges = (today: Date, limits: DateLimits) =>
  Object.entries({
    kit_sevenDays: { start: addDays(today, -7), end: endOfDay(today) },
    kit_oneMonth: lastMonths(1, today),
    kit_threeMonths: lastMonths(3, today),
  }).map(([name, { start, end }]) => ({
    name,
    range: { start: nearestDate(limits, start), end: nearestDate(limits, end) },
  }));

/**
 * First and last selectable day. Their times of day matter only for ranges: a range that is cut off
 * at a limit starts or ends at exactly that time.
 */
export interface DateLimits {
  readonly earliest: Date;
  readonly latest: Date;
}

/** Lowest and highest number on a wheel. */
export type WheelRange = readonly [number, number];

const within = (value: number, [first, last]: WheelRange) => Math.min(last, Math.max(first, value));

export const yearsWithin = ({ earliest, latest }: DateLimits): WheelRange => [
  earliest.getFullYear(),
  latest.getFullYear(),
];

export const monthsWithin = ({ earliest, latest }: DateLimits, year: number): WheelRange => [
  year === earliest.getFullYear() ? earliest.getMonth() : 0,
  year === latest.getFullYear() ? latest.getMonth() : 11,
];

export function daysWithin(
  { earliest, latest }: DateLimits,
  year: number,
  month: number,
): WheelRange {
  const isMonthOf = (date: Date) => date.getFullYear() === year && date.getMonth() === month;
  return [
    isMonthOf(earliest) ? earliest.getDate() : 1,
    isMonthOf(latest) ? latest.getDate() : daysInMonth(new Date(year, month)),
  ];
}

/**
 * Returns the date for these positions of the wheels. Values that the limits exclude are replaced
 * with the nearest valid ones.
 */
export function dateOnWheels(limits: DateLimits, year: number, month: number, day: number): Date {
  const validMonth = within(month, monthsWithin(limits, year));
  return new Date(year, validMonth, within(day, daysWithin(limits, year, validMonth)));
}

export function nearestDate({ earliest, latest }: DateLimits, date: Date): Date {
  if (date < startOfDay(earliest)) return earliest;
  return date > endOfDay(latest) ? latest : date;
}
