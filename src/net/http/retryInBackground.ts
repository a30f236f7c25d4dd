import {
  onlineManager,
  type Query,
  type QueryClient,
  type QueryFilters,
  type QueryKey,
} from '@tanstack/react-query';

/** Key under which a query is repeated without its components noticing. */
const backgroundKey = (queryKey: QueryKey) => ['unseen', ...queryKey];

/**
 * Repeats failed queries that have no data yet. Components keep showing the error until there is a
 * response: they would flicker if they noticed every attempt.
 */
export function retryInBackground(
  client: QueryClient,
  filters: Pick<QueryFilters, 'queryKey' | 'exact' | 'predicate'>,
) {
  for (const { queryKey, options, state } of client
    .getQueryCache()
    .findAll({ ...filters, type: 'active' })) {
    if (state.status !== 'error' || state.data !== undefined) continue;
    // These two options belong to the original key. Infinite queries need all the others.
    const { queryHash: _, _defaulted, ...queryOptions } = options;
    void client
      .fetchQuery({ ...queryOptions, queryKey: backgroundKey(queryKey), retry: false, gcTime: 0 })
      .then((data) => client.setQueryData(queryKey, data))
      .catch(() => {});
  }
}

/** Long enough for the user to read the error. */
const FIRST_PAUSE_MS = 5_000;
const MAX_PAUSE_MS = 40_000;

/**
 * For queries that the user's next action depends on: repeats them every ten seconds. The pause is
 * shorter than that, as `retryFailedQueries` runs only every five seconds, and a failing request
 * takes time too.
 */
export const retryFrequently = { meta: { maxPauseMs: 8_000 } } as const;

const maxPauseOf = ({ meta }: Query) => Number(meta?.maxPauseMs ?? MAX_PAUSE_MS);

interface RetryPause {
  /** Time at which the pause began. */
  readonly at: number;
  readonly pauseMs: number;
}

const lastRetries = new WeakMap<Query, RetryPause>();

/** A successful response resets the pause. */
const pauseOf = (query: Query): RetryPause => {
  const { errorUpdatedAt: at, dataUpdatedAt } = query.state;
  const last = lastRetries.get(query);
  return last && last.at > dataUpdatedAt
    ? { ...last, at: Math.max(at, last.at) }
    : { at, pauseMs: FIRST_PAUSE_MS };
};

const isDue = (query: Query) => {
  const { at, pauseMs } = pauseOf(query);
  return query.state.status === 'error' && Date.now() - at >= pauseMs;
};

/**
 * Excludes infinite queries: their lists show the error themselves, and would start again from the
 * first page.
 */
const canRefetch = ({ state: { data } }: Query) =>
  data !== undefined && !(data as { readonly pages?: unknown } | null)?.pages;

/**
 * Repeats the queries that the open page couldn't load or update. The pause doubles after each
 * failure, so that all users together don't overload an exchange in trouble. Does nothing while the
 * exchange can't be reached: everything is reloaded when it is back.
 */
export function retryFailedQueries(client: QueryClient) {
  if (!onlineManager.isOnline()) return;
  const isFetching = ({ queryKey, state }: Query) =>
    [state, client.getQueryState(backgroundKey(queryKey))].some(
      (queryState) => queryState?.fetchStatus === 'fetching',
    );
  const predicate = (query: Query) => isDue(query) && !isFetching(query);
  const due = new Set(client.getQueryCache().findAll({ type: 'active', predicate }));
  for (const query of due) {
    const pauseMs = Math.min(pauseOf(query).pauseMs * 2, maxPauseOf(query));
    lastRetries.set(query, { at: Date.now(), pauseMs });
  }
  retryInBackground(client, { predicate: (query) => due.has(query) });
  void client.refetchQueries(
    { type: 'active', predicate: (query) => due.has(query) && canRefetch(query) },
    { cancelRefetch: false },
  );
}
