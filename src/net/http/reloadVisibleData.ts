import type { Query, QueryClient } from '@tanstack/react-query';

function progressOf({ state }: Query, failuresBefore: number) {
  if (state.fetchStatus === 'idle') return state.status === 'error' ? 'failed' : 'loaded';
  return state.fetchFailureCount > failuresBefore ? 'failed' : 'waiting';
}

/**
 * Reloads all displayed data. Returns whether everything was loaded. Doesn't wait for queries that
 * retry until they succeed: their first failure counts.
 */
export function reloadVisibleData(client: QueryClient): Promise<boolean> {
  const cache = client.getQueryCache();
  // Hidden pages and tabs have no active queries.
  const visible = { type: 'active' } as const;
  void client.refetchQueries(visible);
  const failures = new Map(
    cache.findAll(visible).map((query) => [query, query.state.fetchFailureCount]),
  );
  return new Promise((resolve) => {
    const checkProgress = () => {
      const progress = [...failures].map(([query, before]) => progressOf(query, before));
      if (progress.includes('waiting')) return;
      stop();
      resolve(!progress.includes('failed'));
    };
    const stop = cache.subscribe(checkProgress);
    checkProgress();
  });
}
