import { zeroPaddedText } from '@/lib/text/zeroPaddedText';

/** `total` is null if nothing was paid or topped up in the month. */
export interface StatementMonth {
  /** Such as "2026-05". */
  readonly month: string;
  readonly total: string | null;
}

/** Months are converted to consecutive numbers for calculations. */
const toMonthText = (monthNumber: number) =>
  `${zeroPaddedText(Math.floor(monthNumber / 12), 4)}-${zeroPaddedText((monthNumber % 12) + 1, 2)}`;
const toMonthNumber = (month: string) =>
  Number(month.slice(0, 4)) * 12 + Number(month.slice(5)) - 1;

/**
 * Returns the current month. The exchange uses UTC, but the next month may have begun already in
 * the user's time zone.
 */
export const getCurrentMonth = (now: Date): string =>
  toMonthText(
    Math.max(
      now.getUTCFullYear() * 12 + now.getUTCMonth(),
      now.getFullYear() * 12 + now.getMonth(),
    ),
  );

/**
 * Returns all months from the first with a total to the current one, including those without a
 * total.
 */
export function fillMissingMonths(
  totals: ReadonlyMap<string, string>,
  currentMonth: string,
): StatementMonth[] {
  const last = toMonthNumber(currentMonth);
  const first = Math.min(last, ...[...totals.keys()].map(toMonthNumber));
  return Array.from({ length: last - first + 1 }, (_, index) => {
    const month = toMonthText(first + index);
    return { month, total: totals.get(month) ?? null };
  });
}

/**
 * Returns the index of the first month that the chart displays. The chart scrolls from `first`, the
 * previous index, only as far as needed to show the selected month.
 */
export const windowStartIncluding = (selected: number, first: number, size: number) =>
  Math.max(0, Math.min(first, selected), selected - size + 1);

/** Same as `windowStartIncluding`, but places the selected month in the middle if possible. */
export const windowStartAround = (selected: number, count: number, size: number) =>
  Math.max(0, Math.min(selected - Math.floor(size / 2), count - size));
