import { type DateRange, daysInMonth, endOfDay, lastMonths, startOfDay } from '@/lib/dates';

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

/** Both days can be chosen, whatever their time of day. */
export interface DateLimits {
  readonly earliest: Date;
  readonly latest: Date;
}

/** The lowest and the highest number on a wheel. */
export type Span = readonly [number, number];

const within = (value: number, [first, last]: Span) => Math.min(last, Math.max(first, value));

export const yearsWithin = ({ earliest, latest }: DateLimits): Span => [
  earliest.getFullYear(),
  latest.getFullYear(),
];

export const monthsWithin = ({ earliest, latest }: DateLimits, year: number): Span => [
  year === earliest.getFullYear() ? earliest.getMonth() : 0,
  year === latest.getFullYear() ? latest.getMonth() : 11,
];

export function daysWithin({ earliest, latest }: DateLimits, year: number, month: number): Span {
  const isMonthOf = (date: Date) => date.getFullYear() === year && date.getMonth() === month;
  return [
    isMonthOf(earliest) ? earliest.getDate() : 1,
    isMonthOf(latest) ? latest.getDate() : daysInMonth(new Date(year, month)),
  ];
}

/** The day that the wheels stand on, or will once they have dropped what can't be chosen. */
export function dateOnWheels(limits: DateLimits, year: number, month: number, day: number): Date {
  const shownMonth = within(month, monthsWithin(limits, year));
  return new Date(year, shownMonth, within(day, daysWithin(limits, year, shownMonth)));
}

export function nearestDate({ earliest, latest }: DateLimits, date: Date): Date {
  if (date < startOfDay(earliest)) return earliest;
  return date > endOfDay(latest) ? latest : date;
}
