/**
 * Returns a function that calls `load` once and caches the result. After a failure, the next call
 * tries again.
 */
export function cacheFirstResult<T>(load: () => Promise<T>): () => Promise<T> {
  let result: Promise<T> | null = null;
  return () => {
    result ??= load().catch((error) => {
      result = null;
      throw error;
    });
    return result;
  };
}
