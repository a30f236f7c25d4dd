import {
  onlineManager,
  type Query,
  type QueryClient,
  type QueryFilters,
  type QueryKey,
} from '@tanstack/react-query';

/** Under which a query is asked without its view. */
const unseenKey = (queryKey: QueryKey) => ['unseen', ...queryKey];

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
      .fetchQuery({ ...asked, queryKey: unseenKey(queryKey), retry: false, gcTime: 0 })
      .then((data) => client.setQueryData(queryKey, data))
      .catch(() => {});
  }
}

/** So long it can be read what has failed, and why. */
const FIRST_REST_MS = 5_000;
const LONGEST_REST_MS = 40_000;

/**
 * For a query that the user's next tap depends on: it is asked for every ten seconds. What is due is
 * looked for every five, and a failure takes its time.
 */
export const askedOften = { meta: { longestRestMs: 8_000 } } as const;

const longestRestOf = ({ meta }: Query) => Number(meta?.longestRestMs ?? LONGEST_REST_MS);

interface Try {
  readonly at: number;
  readonly restMs: number;
}

const lastTries = new WeakMap<Query, Try>();

/** An answer since then begins anew. */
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

/** Lists of pages say themselves what didn't come, and would begin anew. */
const isStale = ({ state: { data } }: Query) =>
  data !== undefined && !(data as { readonly pages?: unknown } | null)?.pages;

/**
 * Asks again for whatever the open page couldn't load or bring up to date, after each failure half as
 * often: an exchange in trouble has all its users asking. While it can't be reached at all nothing is
 * asked: when it is back, everything is.
 */
export function askFailedAgain(client: QueryClient) {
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
  askUnseen(client, { predicate: (query) => due.has(query) });
  void client.refetchQueries(
    { type: 'active', predicate: (query) => due.has(query) && isStale(query) },
    { cancelRefetch: false },
  );
}
