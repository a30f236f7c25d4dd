/*
 * Tests how a search response becomes groups and how the search history is stored. The response
 * tests pass raw objects through readSearchResponse and groupsOf; the history tests read the
 * stored JSON back, from a store that is emptied before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { initKvStore, readStored, writeStored } from '@/platform/storage';
import { forgetSearch, rememberSearch } from './history/searchHistory';
import { groupsOf, readSearchResponse } from './SearchResponse';

/**
 * The total is 1 whatever the number of items, so a test that expects another total shows that it
 * was counted anew.
 */
const group = (type: string, ...items: readonly object[]) => ({
  type,
  total: 1,
  truncated: false,
  items,
});

const IS_SIGNED_IN = true;

const responseWith = (groups: readonly object[], unavailableGroups: readonly string[] = []) =>
  readSearchResponse({ keyword: 'btc', groups, unavailableGroups, degradedGroups: [] });

/**
 * By default an entry has neither a sort value nor guestVisible, so it comes after the sorted ones
 * and is hidden from guests.
 */
const entry = (title: string, more = {}) => ({ title, urlType: 1, nativeUrl: 'kyc', ...more });

test('returns groups in display order, without empty and unknown ones', () => {
  // NOTICE is sent first but comes last. The type ' spot ' is recognised despite its blanks and
  // lower case, and two SPOT groups yield a single one with one hit. FUTURES is dropped as empty,
  // while EARN stays without hits because it is reported as unavailable.
  const groups = groupsOf(
    responseWith(
      [
        group('NOTICE', { noticeId: '7', title: 'BTC' }, { noticeId: 'x', title: 'broken' }),
        group(' spot ', { symbol: 'BTCUSDT' }, { symbol: '' }),
        group('SPOT', { symbol: 'ETHUSDT' }),
        group('FUTURES'),
        group('WEATHER', { symbol: 'RAIN' }),
      ],
      ['EARN', 'unheard of'],
    ),
    IS_SIGNED_IN,
  );
  expect(groups.map(({ kind, hits, isUnavailable }) => [kind, hits.length, isUnavailable])).toEqual(
    [
      ['SPOT', 1, false],
      ['EARN', 0, true],
      ['NOTICE', 1, false],
    ],
  );
});

test('recognises a symbol in every spelling that the exchange uses', () => {
  // TREE_USDT contains "E_" as well: if the prefix were removed anywhere but at the start, TREUSDT
  // would be left.
  const names = ['e_btc_usdt', 'BTC/USDT', 'BTC-USDT', 'TREE_USDT'];
  const [found] = groupsOf(
    responseWith([group('FUTURES', ...names.map((symbol) => ({ symbol })))]),
    IS_SIGNED_IN,
  );
  expect(found?.hits.map((hit) => 'symbol' in hit && hit.symbol)).toEqual([
    'BTCUSDT',
    'BTCUSDT',
    'BTCUSDT',
    'TREEUSDT',
  ]);
});

test('finds only functions that the user may open, and sorts them', () => {
  const items = [
    entry('third'),
    entry('second', { sort: 5, guestVisible: 1 }),
    entry('first', { sort: 1 }),
    entry('nowhere', { nativeUrl: ' ' }),
    entry('no web page', { urlType: 2, httpUrl: 'ftp://x' }),
    entry('off', { enabled: 0 }),
    entry('iPhones only', { androidVisible: 0 }),
  ];
  const titles = (isSignedIn: boolean) =>
    groupsOf(responseWith([group('FUNCTION', ...items)]), isSignedIn).flatMap(({ hits, total }) => [
      total,
      ...hits.map((hit) => ('title' in hit ? hit.title : '')),
    ]);
  // The response says 1, but three entries remain for signed-in users. The one without a sort
  // value follows those with 1 and 5.
  expect(titles(true)).toEqual([3, 'first', 'second', 'third']);
  expect(titles(false)).toEqual([1, 'second']);
});

/**
 * Has to equal the key that the search history uses, or the tests would read an entry that is
 * never written.
 */
const KEY = 'home_global_search_history_v1';
const storedQueries = () =>
  JSON.parse(readStored(KEY) ?? '[]').map(({ query }: { query: string }) => query);

beforeEach(async () => {
  await initKvStore();
  writeStored(KEY, '[]');
});

test('keeps the ten latest searches, newest first and without duplicates', () => {
  // Eleven searches push out "coin 0". The blank one is ignored, and " COIN 5 " replaces "coin 5"
  // at the front, so ten remain.
  for (let index = 0; index < 11; index++) rememberSearch(`coin ${index}`);
  rememberSearch('  ');
  rememberSearch(' COIN 5 ');
  expect(storedQueries()).toHaveLength(10);
  expect(storedQueries().slice(0, 2)).toEqual(['COIN 5', 'coin 10']);
  forgetSearch('coin 5');
  expect(storedQueries()).not.toContain('COIN 5');
});

test('keeps the readable entries of a damaged search history', () => {
  const search = (query: string, updatedAt: unknown) => ({
    query,
    normalizedQuery: query.toLowerCase(),
    updatedAt,
  });
  // The string '9' is read as a number and sorts before 1. The entry with null and the bare 3 are
  // dropped.
  writeStored(KEY, JSON.stringify([search('old', 1), search('new', '9'), search('none', null), 3]));
  rememberSearch('now');
  expect(storedQueries()).toEqual(['now', 'new', 'old']);
});
