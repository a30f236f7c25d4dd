import type { QueryClient, QueryFilters } from '@tanstack/react-query';

/**
 * Asks again for what has never come. Its view tells of the failure until there is an answer: it would
 * blink if it saw each try.
 */
export function askUnseen(client: QueryClient, filters: Pick<QueryFilters, 'queryKey'>) {
  for (const { queryKey, options, state } of client
    .getQueryCache()
    .findAll({ ...filters, type: 'active' })) {
    const { queryFn } = options;
    if (state.status !== 'error' || state.data !== undefined || !queryFn) continue;
    void client
      .fetchQuery({ queryKey: ['unseen', ...queryKey], queryFn, retry: false, gcTime: 0 })
      .then((data) => client.setQueryData(queryKey, data))
      .catch(() => {});
  }
}
