import { zeroPaddedText } from '@/lib/text/zeroPaddedText';

/** What a month adds up to; null where the exchange has no sum for it, as nothing was moved. */
export interface StatementMonth {
  /** "2026-05" */
  readonly month: string;
  readonly total: string | null;
}

/** Months are counted, so that one follows the other. */
const nameOf = (count: number) =>
  `${zeroPaddedText(Math.floor(count / 12), 4)}-${zeroPaddedText((count % 12) + 1, 2)}`;
const countOf = (month: string) => Number(month.slice(0, 4)) * 12 + Number(month.slice(5)) - 1;

/** The exchange counts in UTC. Whoever is ahead of it has begun the next month already. */
export const presentMonth = (now: Date): string =>
  nameOf(
    Math.max(
      now.getUTCFullYear() * 12 + now.getUTCMonth(),
      now.getFullYear() * 12 + now.getMonth(),
    ),
  );

/** All months from the first with a sum to the present one, also those in which nothing was moved. */
export function everyMonth(sums: ReadonlyMap<string, string>, present: string): StatementMonth[] {
  const last = countOf(present);
  const first = Math.min(last, ...[...sums.keys()].map(countOf));
  return Array.from({ length: last - first + 1 }, (_, index) => {
    const month = nameOf(first + index);
    return { month, total: sums.get(month) ?? null };
  });
}

/**
 * The first of the months that are shown together, so that the chosen one is among them: they move
 * only as far as they must.
 */
export const windowWith = (chosen: number, first: number, size: number) =>
  Math.max(0, Math.min(first, chosen), chosen - size + 1);

/** The same with the chosen one in the middle, as far as there are others on both sides. */
export const windowAround = (chosen: number, count: number, size: number) =>
  Math.max(0, Math.min(chosen - Math.floor(size / 2), count - size));
