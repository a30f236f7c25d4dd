import {
  onlineManager,
  type Query,
  type QueryClient,
  type QueryFilters,
} from '@tanstack/react-query';

/**
 * Asks again for what has never come. Its view tells of the failure until there is an answer: it would
 * blink if it saw each try.
 */
export function askUnseen(
  client: QueryClient,
  filters: Pick<QueryFilters, 'queryKey' | 'exact' | 'predicate'>,
) {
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

/** So long it can be read what has failed, and why. */
const READING_MS = 5_000;

const failedBefore = ({ state }: Query) => Date.now() - state.errorUpdatedAt >= READING_MS;

/** Lists of pages say themselves what didn't come, and would begin anew. */
const isStale = (query: Query) => {
  const { status, data } = query.state;
  const isList = Boolean((data as { readonly pages?: unknown } | null)?.pages);
  return status === 'error' && data !== undefined && !isList && failedBefore(query);
};

/**
 * Asks again for whatever the open page couldn't load or bring up to date. While the exchange can't be
 * reached at all nothing is asked: when it is back, everything is.
 */
export function askFailedAgain(client: QueryClient) {
  if (!onlineManager.isOnline()) return;
  askUnseen(client, { predicate: failedBefore });
  void client.refetchQueries({ type: 'active', predicate: isStale }, { cancelRefetch: false });
}
