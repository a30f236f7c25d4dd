import type { QueryClient, QueryFilters } from '@tanstack/react-query';

/**
 * Asks again for what has never come. Its view tells of the failure until there is an answer: it would
 * blink if it saw each try.
 */
export function askUnseen(client: QueryClient, filters: Pick<QueryFilters, 'queryKey' | 'exact'>) {
  for (const { queryKey, options, state } of client
    .getQueryCache()
    .findAll({ ...filters, type: 'active' })) {
    if (state.status !== 'error' || state.data !== undefined) continue;
    // Lists of pages say in their options how they are asked; these two belong to the key.
    const { queryHash: _, _defaulted, ...asked } = options;
    void client
      .fetchQuery({ ...asked, queryKey: ['unseen', ...queryKey], retry: false, gcTime: 0 })
      .then((data) => client.setQueryData(queryKey, data))
      .catch(() => {});
  }
}
