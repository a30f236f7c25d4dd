/*
 * Runs the list filters, the stored sort keys and the new-listing order against one fixture of
 * eight symbols and a fixed clock. Each symbol is built to fall on a particular side of a rule:
 * pinned, new, opening exactly now, or opening later. The queries share the array, which works
 * because both list functions copy it before they sort.
 */
import { describe, expect, test } from 'vitest';
import type { MarketSymbol } from '../symbols/MarketSymbol';
import { listNewListings, listSymbols, type MarketListQuery, marketListKey } from './listSymbols';

/**
 * Small enough to place open times around it by hand: 900 is past, 1001 is upcoming, and an open
 * time equal to it tests the boundary.
 */
const NOW = 1000;

/** Symbols as "BTC/USDT", ordered by `sort`. */
const symbols = Object.entries({
  'BTC/USDT': { cTag: ['layer1'] },
  'ETH/USDT': { cTag: ['layer1', 'DeFi'] },
  'ETH/USDC': {},
  'UNI/USDT': { cTag: ['defi'], pinnedTag: 1 },
  'NEW/USDT': { isNew: true, openTime: 900 },
  'NEWER/USDT': { isNew: true, openTime: NOW },
  'LATER/USDC': { openTime: 1500 },
  'SOON/USDT': { openTime: 1001 },
}).map(([name, { cTag = [], ...fields }], sort) => {
  const [base, quote] = name.split('/');
  const symbol = `${base}${quote}`;
  const common = { market: 'spot', symbol, base, quote, sort, openTime: 0, pinnedTag: 0 };
  // The defaults come before `fields`, so an entry can override them. `cTag` goes inside `record`,
  // where the category filter looks; a record without that key would match every category.
  return { ...common, isNew: false, ...fields, record: { cTag } } as unknown as MarketSymbol;
});

const names = (found: readonly MarketSymbol[]) => found.map(({ symbol }) => symbol);

// The pinned UNI leads although its `sort` is 3. In the last row NEW (900) is listed but NEWER
// (1000) is not, as an open time equal to `now` doesn't count as open there.
test.each<[Omit<MarketListQuery, 'market'>, string[]]>([
  [{}, ['UNIUSDT', 'BTCUSDT', 'ETHUSDT', 'ETHUSDC']],
  [{ quote: 'usdt' }, ['UNIUSDT', 'BTCUSDT', 'ETHUSDT']],
  [{ quote: 'ALL', base: 'eth' }, ['ETHUSDT', 'ETHUSDC']],
  [{ category: 'DEFI' }, ['UNIUSDT', 'ETHUSDT']],
  [{ limit: 1 }, ['UNIUSDT']],
  [{ source: 'recommended', limit: 9 }, ['UNIUSDT', 'BTCUSDT', 'ETHUSDT', 'ETHUSDC', 'NEWUSDT']],
])('with the query %j, returns %j', (query, expected) => {
  expect(names(listSymbols(symbols, { market: 'spot', ...query }, NOW))).toEqual(expected);
});

test('finds the symbols of a tag, whether they are written with a hyphen or not', () => {
  // The tag names ETH first, yet UNI is expected first: a tag selects symbols but doesn't order
  // them.
  const tag = { id: '3', tagName: 'DeFi', icon: null, symbols: ['eth-usdt', 'UNIUSDT'] };
  const query = { market: 'spot', tag } as const;
  expect(names(listSymbols(symbols, query, NOW))).toEqual(['UNIUSDT', 'ETHUSDT']);
});

test("searches all symbols, including those that aren't traded yet", () => {
  expect(listSymbols(symbols, { market: 'spot', source: 'search' }, NOW)).toHaveLength(8);
});

test.each([
  [{ market: 'spot', quote: 'USDT' }, 'spot_USDT__null_null'],
  // Keys of the favourites and of search results.
  [{ market: 'future' }, 'future___null_null'],
  [{ market: 'future', source: 'search' }, 'future_ALL__null_null'],
] as const)('stores the sort order of %o as %s', (query, key) => {
  expect(marketListKey(query)).toBe(key);
});

describe('new listings', () => {
  test('lists upcoming symbols first, then the latest launches', () => {
    // Upcoming ones ascend (1001, 1500) and launched ones descend (1000, 900). Here an open time
    // equal to `now` counts as launched.
    const expected = ['SOONUSDT', 'LATERUSDC', 'NEWERUSDT', 'NEWUSDT'];
    expect(names(listNewListings(symbols, {}, NOW))).toEqual(expected);
    expect(names(listNewListings(symbols, { quote: 'USDC' }, NOW))).toEqual(['LATERUSDC']);
  });
});
