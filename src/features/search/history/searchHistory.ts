/*
 * Keeps up to ten searches in a stored setting, newest first and with one entry per normalized
 * query. Reading restores these rules through `latestSearches`; writing keeps them by removing the
 * old entry and putting the new one in front. Each change replaces the whole list through
 * `history.set`.
 */
import { integer, lenientList, orElse, ReadError, type Reader, record, text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

/**
 * Returns the trimmed text, so a query made of spaces counts as empty and is rejected.
 */
const nonEmptyText: Reader<string> = (value) => {
  const trimmed = text(value).trim();
  if (trimmed) return trimmed;
  throw new ReadError('a non-empty string', value);
};

interface Search {
  readonly query: string;
  /** Query in lower case, so that "BTC" and "btc" count as the same search. */
  readonly normalizedQuery: string;
  readonly updatedAt: number;
}

const readSearch = record<Search>({
  query: nonEmptyText,
  normalizedQuery: nonEmptyText,
  updatedAt: integer,
});

const MAX_SEARCHES = 10;

/** Sorts searches by time, newest first, and removes duplicates. */
const latestSearches = (searches: readonly Search[]): readonly Search[] =>
  searches
    .toSorted((one, other) => other.updatedAt - one.updatedAt)
    .filter(
      ({ normalizedQuery }, index, all) =>
        all.findIndex((other) => other.normalizedQuery === normalizedQuery) === index,
    )
    .slice(0, MAX_SEARCHES);

/**
 * A value that can't be read as a list yields an empty history instead of an error.
 */
const history = storedSetting<readonly Search[]>(
  'home_global_search_history_v1',
  (value) => latestSearches(orElse(lenientList(readSearch), [])(value)),
  [],
  { of: 'user' },
);

/** Returns the recent searches in which the user has opened a result. */
export const useRecentSearches = () => useStoredSetting(history);

const normalize = (query: string) => query.trim().toLowerCase();

const searchesWithout = (query: string) =>
  history.get().filter(({ normalizedQuery }) => normalizedQuery !== normalize(query));

/**
 * Blank text is ignored. With "eth" and "btc" stored, remembering " BTC " gives "BTC" and "eth":
 * the new spelling replaces the old one and moves to the front. An eleventh search pushes out the
 * last one, which is the oldest.
 */
export function rememberSearch(text: string) {
  const query = text.trim();
  if (!query) return;
  const search = { query, normalizedQuery: normalize(query), updatedAt: Date.now() };
  history.set([search, ...searchesWithout(query)].slice(0, MAX_SEARCHES));
}

export const forgetSearch = (query: string) => history.set(searchesWithout(query));
export const forgetAllSearches = () => history.set([]);
