import type { Query, QueryClient } from '@tanstack/react-query';

function progressOf({ state }: Query, failuresBefore: number) {
  if (state.fetchStatus === 'idle') return state.status === 'error' ? 'failed' : 'loaded';
  return state.fetchFailureCount > failuresBefore ? 'failed' : 'waiting';
}

/**
 * Asks anew for all that is on screen; answers whether it has come. Some queries ask until they have
 * their answer: for whoever waits here, one failed try is enough.
 */
export function reloadShown(client: QueryClient): Promise<boolean> {
  const cache = client.getQueryCache();
  // Pages and tabs that are out of sight have none that are active.
  const shown = { type: 'active' } as const;
  void client.refetchQueries(shown);
  const failures = new Map(
    cache.findAll(shown).map((query) => [query, query.state.fetchFailureCount]),
  );
  return new Promise((resolve) => {
    const look = () => {
      const progress = [...failures].map(([query, before]) => progressOf(query, before));
      if (progress.includes('waiting')) return;
      stop();
      resolve(!progress.includes('failed'));
    };
    const stop = cache.subscribe(look);
    look();
  });
}
