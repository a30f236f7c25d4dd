import { daysInMonth } from '@/lib/dates';

/** Elsewhere it is Sunday. Devices don't agree about it, so that it is fixed here. */
const FIRST_WEEKDAY: Record<string, number> = { de: 1, es: 1, it: 1, ru: 1, vi: 1, fa: 6 };

/** From 0 for Sunday, in the order in which the language writes a week. */
export function weekdaysOf(locale: string): number[] {
  const first = FIRST_WEEKDAY[new Intl.Locale(locale).language] ?? 0;
  return Array.from({ length: 7 }, (_, index) => (first + index) % 7);
}

export function monthsBetween(earliest: Date, latest: Date): Date[] {
  const months: Date[] = [];
  const [year, month] = [earliest.getFullYear(), earliest.getMonth()];
  for (
    let next = new Date(year, month);
    next <= latest;
    next = new Date(year, month + months.length)
  )
    months.push(next);
  return months;
}

export const daysOf = (month: Date): Date[] =>
  Array.from(
    { length: daysInMonth(month) },
    (_, index) => new Date(month.getFullYear(), month.getMonth(), index + 1),
  );

/** Where the first day stands in its week, from 0. */
export const firstColumn = (month: Date, weekdays: readonly number[]): number =>
  weekdays.indexOf(new Date(month.getFullYear(), month.getMonth()).getDay());
