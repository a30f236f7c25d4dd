import { integer, lenientList, orElse, ReadError, type Reader, record, text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

const filled: Reader<string> = (value) => {
  const written = text(value).trim();
  if (written) return written;
  throw new ReadError('a non-empty string', value);
};

interface Search {
  readonly query: string;
  /** Query in lower case, so that "BTC" and "btc" count as the same search. */
  readonly normalizedQuery: string;
  readonly updatedAt: number;
}

const readSearch = record<Search>({ query: filled, normalizedQuery: filled, updatedAt: integer });

const MAX_SEARCHES = 10;

/** Sorts searches by time, newest first, and removes duplicates. */
const inOrder = (searches: readonly Search[]): readonly Search[] =>
  searches
    .toSorted((one, other) => other.updatedAt - one.updatedAt)
    .filter(
      ({ normalizedQuery }, place, all) =>
        all.findIndex((other) => other.normalizedQuery === normalizedQuery) === place,
    )
    .slice(0, MAX_SEARCHES);

const history = storedSetting<readonly Search[]>(
  'home_global_search_history_v1',
  (value) => inOrder(orElse(lenientList(readSearch), [])(value)),
  [],
  { of: 'user' },
);

/** Returns the recent searches in which the user has opened a result. */
export const useRecentSearches = () => useStoredSetting(history);

const normalized = (query: string) => query.trim().toLowerCase();

const without = (query: string) =>
  history.get().filter(({ normalizedQuery }) => normalizedQuery !== normalized(query));

export function rememberSearch(text: string) {
  const query = text.trim();
  if (!query) return;
  const search = { query, normalizedQuery: normalized(query), updatedAt: Date.now() };
  history.set([search, ...without(query)].slice(0, MAX_SEARCHES));
}

export const forgetSearch = (query: string) => history.set(without(query));
export const forgetAllSearches = () => history.set([]);
