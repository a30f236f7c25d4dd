import { integer, lenientList, orElse, ReadError, type Reader, record, text } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';

const filled: Reader<string> = (value) => {
  const written = text(value).trim();
  if (written) return written;
  throw new ReadError('a text that is not empty', value);
};

interface Search {
  readonly query: string;
  /** In small letters: what was typed twice is one search. */
  readonly normalizedQuery: string;
  readonly updatedAt: number;
}

const readSearch = record<Search>({ query: filled, normalizedQuery: filled, updatedAt: integer });

const MOST_WORDS = 10;

/** The latest first, each once. */
const inOrder = (searches: readonly Search[]): readonly Search[] =>
  searches
    .toSorted((one, other) => other.updatedAt - one.updatedAt)
    .filter(
      ({ normalizedQuery }, place, all) =>
        all.findIndex((other) => other.normalizedQuery === normalizedQuery) === place,
    )
    .slice(0, MOST_WORDS);

const history = storedChoice<readonly Search[]>(
  'home_global_search_history_v1',
  (value) => inOrder(orElse(lenientList(readSearch), [])(value)),
  [],
  { of: 'user' },
);

/** What was searched for last and led somewhere. */
export const useRecentSearches = () => useChoice(history);

const normalized = (query: string) => query.trim().toLowerCase();

const without = (query: string) =>
  history.get().filter(({ normalizedQuery }) => normalizedQuery !== normalized(query));

export function rememberSearch(text: string) {
  const query = text.trim();
  if (!query) return;
  const search = { query, normalizedQuery: normalized(query), updatedAt: Date.now() };
  history.set([search, ...without(query)].slice(0, MOST_WORDS));
}

export const forgetSearch = (query: string) => history.set(without(query));
export const forgetAllSearches = () => history.set([]);
