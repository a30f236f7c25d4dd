/*
 * Checks the stored symbol list, the stored settings and the page arithmetic without opening a
 * window. Symbols come from tables that the tests publish themselves, and each test starts with an
 * empty store. Changes are made through the exported functions and read back through
 * `windowSymbols` and `windowConfig`, so reading, changing and storing are covered together.
 */
import { beforeEach, expect, test } from 'vitest';
import { recommendedPairs } from '@/data/home';
import { toContractSymbol, toSpotSymbol } from '@/data/markets/symbols/MarketSymbol';
import { readContract, readPair } from '@/data/markets/symbols/symbolRecords';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { readStored, resetKvStore } from '@/platform/storage';
import { clampPage, itemsToFollow } from './pages';
import { windowConfig } from './windowConfig';
import { setItemsPerPage } from './windowSettings';
import {
  addWindowSymbol,
  moveWindowSymbol,
  pinWindowSymbol,
  removeWindowSymbol,
  storeRecommended,
  toWindowSymbol,
  windowSymbolKey,
  windowSymbols,
} from './windowSymbols';

const LIST_KEY = 'overlay_window_symbols';
const keys = () => windowSymbols().map(windowSymbolKey).join(' ');
const spot = (symbol: string) => ({ market: 'spot', symbol }) as const;
const future = (symbol: string) => ({ market: 'future', symbol }) as const;

beforeEach(async () => {
  await resetKvStore();
  // With empty tables there is nothing to recommend, so a list holds only what a test adds.
  publishSymbols('spot', [], ['USDT']);
  publishSymbols('future', [], ['USDT']);
});

test('shows the recommended symbols until the user changes the list, and not again after all symbols were removed', () => {
  const coins = ['BTC', 'ETH', 'SOL', 'XRP'];
  const pair = { price: 2, volume: 2, depth: '0.01' };
  publishSymbols(
    'spot',
    coins.slice(0, 2).map((coin, sort) => {
      const record = { ...pair, symbol: `${coin}USDT`, name: `${coin}/USDT`, sort };
      return toSpotSymbol(readPair(record), 'USDT');
    }),
    ['USDT'],
  );
  publishSymbols(
    'future',
    coins.map((base, sort) => {
      const id = sort;
      const record = { id, symbol: `${base}USDT`, base, quote: 'USDT', multiplier: '0.01', sort };
      return toContractSymbol(readContract(record));
    }),
    ['USDT'],
  );
  // Both spot pairs are listed, but only three of the four contracts: XRP is left out.
  expect(keys()).toBe('BTCUSDT_spot ETHUSDT_spot BTCUSDT_future ETHUSDT_future SOLUSDT_future');
  // Showing the recommended symbols must not store them, so that later recommendations can still
  // replace them.
  expect(readStored(LIST_KEY)).toBeNull();
  recommendedPairs.set(['GONEUSDT', 'ETHUSDT']);
  // The recommended pairs replace only the spot part. GONEUSDT isn't in the published table, so it
  // is skipped.
  expect(keys()).toBe('ETHUSDT_spot BTCUSDT_future ETHUSDT_future SOLUSDT_future');
  recommendedPairs.set([]);
  // From here on the list is stored and no longer follows the recommendations.
  storeRecommended();
  expect(
    JSON.parse(readStored(LIST_KEY) ?? '').map(({ order }: { order: number }) => order),
  ).toEqual([0, 1, 2, 3, 4]);

  for (const { type, symbol } of windowSymbols()) removeWindowSymbol({ market: type, symbol });
  // A stored empty list differs from no list, so this call must not fill it again.
  storeRecommended();
  expect(keys()).toBe('');
  addWindowSymbol(spot('XRPUSDT'));
  expect(keys()).toBe('XRPUSDT_spot');
});

test('applies each change to the latest list, and never lists a symbol twice', () => {
  for (const symbol of ['BTCUSDT', 'ETHUSDT', 'SOLUSDT']) addWindowSymbol(spot(symbol));
  expect(addWindowSymbol(spot('BTCUSDT'))).toBe(false);
  expect(addWindowSymbol(future('BTCUSDT'))).toBe(true);
  // The target index counts after the removal: the first of four symbols moves to index 3, the
  // end.
  moveWindowSymbol(0, 3);
  expect(keys()).toBe('ETHUSDT_spot SOLUSDT_spot BTCUSDT_future BTCUSDT_spot');
  pinWindowSymbol(future('BTCUSDT'));
  removeWindowSymbol(spot('SOLUSDT'));
  // Pinning moves the contract to the front, and `order` is renumbered without a gap after SOLUSDT
  // is gone.
  expect(windowSymbols()).toMatchObject([
    { symbol: 'BTCUSDT', type: 'future', base: 'BTC', quote: 'USDT', order: 0, isPinned: true },
    { symbol: 'ETHUSDT', order: 1, isPinned: false },
    { symbol: 'BTCUSDT', type: 'spot', order: 2 },
  ]);
});

test('drops only the invalid entries of a list, and resets only the invalid settings', async () => {
  const item = { symbol: 'BTCUSDT', type: 'perpetual', base: 'BTC', quote: 'USDT', order: 0 };
  // The entry with a null base and the plain text are dropped. The one with order 9 stays,
  // although the orders then have a gap.
  const entries = [item, { ...item, base: null }, 'x', { ...item, symbol: 'ETHUSDT', order: 9 }];
  await resetKvStore({
    [LIST_KEY]: JSON.stringify(entries),
    overlay_window_config: '{"mode":"mini","itemsPerPage":null}',
  });
  // The stored type `perpetual` is read as `future`.
  expect(keys()).toBe('BTCUSDT_future ETHUSDT_future');
  const defaults = {
    enabled: false,
    opacity: 0.2,
    itemsPerPage: 3,
    mode: 'normal',
    currentPage: 0,
  };
  expect(windowConfig.get()).toEqual({ ...defaults, mode: 'mini' });
  // The opacity is a text, not a number, so it falls back to 0.2 while `enabled` is kept.
  await resetKvStore({ overlay_window_config: '{"enabled":true,"opacity":"0.5"}' });
  expect(windowConfig.get()).toEqual({ ...defaults, enabled: true });
});

/**
 * `order` equals the index, so the table below can name the expected symbols by number.
 */
const items = (count: number) =>
  Array.from({ length: count }, (_, index) => toWindowSymbol(spot(`C${index}USDT`), index));

// With 12 symbols and 3 rows, page 3 starts at 9, so the slice from 6 to 15 gives the previous
// page and the rest of the list. Above 30 symbols there are no neighbours: page 7 with 4 rows
// gives 28 to 30. A page past the end gives nothing.
test.each([
  ['edge', 3, 0, 3, []],
  ['mini', 3, 2, 3, [2]],
  ['mini', 3, 4, 3, []],
  ['normal', 8, 2, 3, [0, 1, 2, 3, 4, 5, 6, 7]],
  ['normal', 12, 0, 3, [0, 1, 2, 3, 4, 5]],
  ['normal', 12, 3, 3, [6, 7, 8, 9, 10, 11]],
  ['normal', 31, 7, 4, [28, 29, 30]],
  ['normal', 40, 20, 3, []],
] as const)(
  'mode %s, %i symbols, page %i with %i rows: symbols %j get live prices',
  (mode, count, currentPage, size, live) => {
    const view = { mode, currentPage, itemsPerPage: size };
    expect(itemsToFollow(view, items(count)).map(({ order }) => order)).toEqual(live);
  },
);

test('goes to the last page if more rows per page leave fewer pages', () => {
  // The symbols have to be stored, as `setItemsPerPage` counts the real list. Seven symbols fill
  // pages 0 to 2 with 3 rows, but only 0 and 1 with 4.
  for (const { symbol } of items(7)) addWindowSymbol(spot(symbol));
  windowConfig.set({ ...windowConfig.get(), currentPage: 2 });
  setItemsPerPage(4);
  expect(windowConfig.get()).toMatchObject({ itemsPerPage: 4, currentPage: 1 });
  // Mini mode shows one symbol per page whatever `itemsPerPage` says, so page 6 of 7 symbols
  // exists.
  expect(clampPage({ mode: 'mini', itemsPerPage: 4, currentPage: 6 }, 7)).toBe(6);
  // An empty list still has page 0, never -1.
  expect(clampPage({ mode: 'normal', itemsPerPage: 3, currentPage: 6 }, 0)).toBe(0);
});
