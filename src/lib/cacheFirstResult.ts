/**
 * Returns a function that calls `ask` once and caches the result. After a failure, the next call
 * tries again.
 */
export function cacheFirstResult<T>(ask: () => Promise<T>): () => Promise<T> {
  let answer: Promise<T> | null = null;
  return () => {
    answer ??= ask().catch((error) => {
      answer = null;
      throw error;
    });
    return answer;
  };
}
