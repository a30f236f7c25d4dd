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
    const seen = await look();
    if (isAll(seen) || elapsed() >= PATIENCE_MS) return seen;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
