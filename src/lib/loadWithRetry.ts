const LONGEST_PAUSE_MS = 30_000;

/**
 * Repeats `load` until it succeeds. For scripts that nothing else would load again after a failure.
 */
export async function loadWithRetry<T>(load: () => Promise<T>): Promise<T> {
  for (let pause = 1_000; ; pause = Math.min(pause * 2, LONGEST_PAUSE_MS)) {
    try {
      return await load();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
}
