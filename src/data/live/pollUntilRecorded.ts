import { stopwatch } from '@/lib/stopwatch';

const [PATIENCE_MS, PAUSE_MS] = [5000, 1000];

/**
 * Repeats `look` until `isAll` accepts its result, or until `PATIENCE_MS` have passed. Returns the
 * last result. For orders that have just ended: the exchange adds them to the order history a
 * little later.
 */
export async function pollUntilRecorded<T>(
  look: () => Promise<T>,
  isAll: (seen: T) => boolean,
): Promise<T> {
  const elapsed = stopwatch();
  for (;;) {
    // Measured before `look`. A slow `look` may have missed a record that was added meanwhile, so
    // it runs again.
    const begun = elapsed();
    const seen = await look();
    if (isAll(seen) || begun >= PATIENCE_MS) return seen;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
