import { stopwatch } from '@/lib/stopwatch';

const [PATIENCE_MS, PAUSE_MS] = [5000, 1000];

/**
 * The record of an order is written a little after its end. For who knows that it has ended: looks until all
 * is there, and no longer than that can take. Answers what was seen last.
 */
export async function untilWritten<T>(
  look: () => Promise<T>,
  isAll: (seen: T) => boolean,
): Promise<T> {
  const elapsed = stopwatch();
  for (;;) {
    // A long look may have passed the place before the record came.
    const begun = elapsed();
    const seen = await look();
    if (isAll(seen) || begun >= PATIENCE_MS) return seen;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
