import { stopwatch } from '@/lib/stopwatch';

const [TIMEOUT_MS, RETRY_DELAY_MS] = [5000, 1000];

/**
 * Repeats `load` until `isComplete` accepts its result, or until `TIMEOUT_MS` have passed. Returns
 * the last result. For orders that have just ended: the exchange adds them to the order history a
 * little later.
 */
export async function pollUntilRecorded<T>(
  load: () => Promise<T>,
  isComplete: (result: T) => boolean,
): Promise<T> {
  const elapsed = stopwatch();
  for (;;) {
    // Measured before `load`. A slow `load` may have missed a record that was added meanwhile, so
    // it runs again.
    const startedAt = elapsed();
    const result = await load();
    if (isComplete(result) || startedAt >= TIMEOUT_MS) return result;
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
  }
}
