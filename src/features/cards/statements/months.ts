import { zeroPaddedText } from '@/lib/text/zeroPaddedText';

/** `total` is null if nothing was paid or topped up in the month. */
export interface StatementMonth {
  /** Such as "2026-05". */
  readonly month: string;
  readonly total: string | null;
}

/** Months are converted to consecutive numbers for calculations. */
const nameOf = (count: number) =>
  `${zeroPaddedText(Math.floor(count / 12), 4)}-${zeroPaddedText((count % 12) + 1, 2)}`;
const countOf = (month: string) => Number(month.slice(0, 4)) * 12 + Number(month.slice(5)) - 1;

/**
 * Returns the current month. The exchange uses UTC, but the next month may have begun already in
 * the user's time zone.
 */
export const presentMonth = (now: Date): string =>
  nameOf(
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
  sums: ReadonlyMap<string, string>,
  present: string,
): StatementMonth[] {
  const last = countOf(present);
  const first = Math.min(last, ...[...sums.keys()].map(countOf));
  return Array.from({ length: last - first + 1 }, (_, index) => {
    const month = nameOf(first + index);
    return { month, total: sums.get(month) ?? null };
  });
}

/**
 * Returns the index of the first displayed month. The chart scrolls only as far as needed to show
 * the chosen one.
 */
export const windowStartIncluding = (chosen: number, first: number, size: number) =>
  Math.max(0, Math.min(first, chosen), chosen - size + 1);

/** Same as `windowStartIncluding`, but places the chosen month in the middle if possible. */
export const windowStartAround = (chosen: number, count: number, size: number) =>
  Math.max(0, Math.min(chosen - Math.floor(size / 2), count - size));
