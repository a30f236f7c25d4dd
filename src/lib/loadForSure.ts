const LONGEST_PAUSE_MS = 30_000;

/**
 * For scripts that nobody else would ask for again: one that is lost on the way is fetched anew
 * until it is there.
 */
export async function loadForSure<T>(load: () => Promise<T>): Promise<T> {
  for (let pause = 1_000; ; pause = Math.min(pause * 2, LONGEST_PAUSE_MS)) {
    try {
      return await load();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
}
