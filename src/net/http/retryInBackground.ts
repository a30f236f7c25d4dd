import {
  onlineManager,
  type Query,
  type QueryClient,
  type QueryFilters,
  type QueryKey,
} from '@tanstack/react-query';

/** Key under which a query is repeated without its components noticing. */
const unseenKey = (queryKey: QueryKey) => ['unseen', ...queryKey];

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
    const { queryHash: _, _defaulted, ...asked } = options;
    void client
      .fetchQuery({ ...asked, queryKey: unseenKey(queryKey), retry: false, gcTime: 0 })
      .then((data) => client.setQueryData(queryKey, data))
      .catch(() => {});
  }
}

/** Long enough for the user to read the error. */
const FIRST_REST_MS = 5_000;
const LONGEST_REST_MS = 40_000;

/**
 * For queries that the user's next action depends on: repeats them every ten seconds. The pause is
 * shorter than that, as `retryFailedQueries` runs only every five seconds, and a failing request takes
 * time too.
 */
export const retryFrequently = { meta: { longestRestMs: 8_000 } } as const;

const longestRestOf = ({ meta }: Query) => Number(meta?.longestRestMs ?? LONGEST_REST_MS);

interface Try {
  readonly at: number;
  readonly restMs: number;
}

const lastTries = new WeakMap<Query, Try>();

/** A successful response resets the pause. */
const restOf = (query: Query): Try => {
  const { errorUpdatedAt: at, dataUpdatedAt } = query.state;
  const last = lastTries.get(query);
  return last && last.at > dataUpdatedAt
    ? { ...last, at: Math.max(at, last.at) }
    : { at, restMs: FIRST_REST_MS };
};

const isDue = (query: Query) => {
  const { at, restMs } = restOf(query);
  return query.state.status === 'error' && Date.now() - at >= restMs;
};

/**
 * Excludes infinite queries: their lists show the error themselves, and would start again from the
 * first page.
 */
const isStale = ({ state: { data } }: Query) =>
  data !== undefined && !(data as { readonly pages?: unknown } | null)?.pages;

/**
 * Repeats the queries that the open page couldn't load or update. The pause doubles after each
 * failure, so that all users together don't overload an exchange in trouble. Does nothing while the
 * exchange can't be reached: everything is reloaded when it is back.
 */
export function retryFailedQueries(client: QueryClient) {
  if (!onlineManager.isOnline()) return;
  const isUnderWay = ({ queryKey, state }: Query) =>
    [state, client.getQueryState(unseenKey(queryKey))].some(
      (one) => one?.fetchStatus === 'fetching',
    );
  const predicate = (query: Query) => isDue(query) && !isUnderWay(query);
  const due = new Set(client.getQueryCache().findAll({ type: 'active', predicate }));
  for (const query of due) {
    const restMs = Math.min(restOf(query).restMs * 2, longestRestOf(query));
    lastTries.set(query, { at: Date.now(), restMs });
  }
  retryInBackground(client, { predicate: (query) => due.has(query) });
  void client.refetchQueries(
    { type: 'active', predicate: (query) => due.has(query) && isStale(query) },
    { cancelRefetch: false },
  );
}
