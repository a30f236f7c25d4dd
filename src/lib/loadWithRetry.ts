const MAX_DELAY_MS = 30_000;

/**
 * Repeats `load` until it succeeds. For scripts that nothing else would load again after a failure.
 */
export async function loadWithRetry<T>(load: () => Promise<T>): Promise<T> {
  for (let delay = 1_000; ; delay = Math.min(delay * 2, MAX_DELAY_MS)) {
    try {
      return await load();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
}
