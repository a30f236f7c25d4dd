import { daysInMonth, endOfDay, startOfDay } from '@/lib/dates';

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
