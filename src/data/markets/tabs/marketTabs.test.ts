/*
 * Tests the tabs of the market and home pages from the raw configuration to the ranked list.
 * `readTabs` turns loose input into two tabs that the tests share, and the list configs fill their
 * gaps from the parent. `buildTabItems` then separates pinned symbols from the others, and
 * `rankTabItems` orders them by the price changes that are written to the shared tickers before
 * each test of that group. The banner's times are tested at the end.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { SymbolRef } from '@/data/markets';
import { tickers } from '@/data/markets/tickers/MarketTickers';
import { resetKvStore } from '@/platform/storage';
import { type MarketTab, readTabs } from './MarketTab';
import { rankTabItems } from './rankTabItems';
import { isWatchlist, toHomeListConfig, toTabListConfig } from './TabListConfig';
import { readTradfiBanner } from './TradfiBanner';
import {
  buildTabItems,
  favouriteItems,
  itemKey,
  readTabSymbols,
  type TabItem,
  withOneMarket,
} from './tabItems';
import { withRussianTitles } from './tabQueries';

/**
 * The input is untidy on purpose: an ID as text, a fraction, lower-case codes, spaces, a child
 * that isn't an object and an ID that occurs twice.
 */
const [tradfi, crypto] = readTabs([
  {
    id: '3',
    title: 'TradeFi',
    fixedType: 'tradfi',
    scope: 'futures',
    showCount: 1,
    children: [{ id: 31, title: 'Stocks', fixedType: 'SPOT' }, 7],
  },
  {
    id: 2.9,
    title: ' Crypto ',
    dataType: 'RULE',
    ruleType: 'gainers',
    scope: 'SPOT',
    showCount: 3,
    children: [
      { id: 21, title: 'Stocks', ruleType: ' losers ' },
      { id: 22, showCount: 0 },
      { id: 22, title: 'Duplicate ID' },
    ],
  },
]);
// Also tells TypeScript that both tabs exist, so that the tests can use them without checks.
if (!tradfi || !crypto) throw new Error('The tabs could not be read');

test('reads tabs, and takes missing settings from the parent tab', () => {
  expect([tradfi.id, tradfi.title, crypto.id]).toEqual([3, 'TradFi', 2]);
  expect(crypto.children.map(({ id }) => id)).toEqual([21, 22]);
  // The child says "SPOT", but "TRADFI" on the parent overrides it.
  expect(toTabListConfig(tradfi, tradfi.children[0])).toMatchObject({
    fixedType: 'TRADFI',
    showCount: 1,
  });
  expect(toTabListConfig(crypto, crypto.children[0])).toMatchObject({
    ruleType: 'LOSERS',
    showCount: 3,
  });
  // The child's 0 means all symbols and must survive, so only null falls back to the parent's 3.
  expect(toTabListConfig(crypto, crypto.children[1])).toMatchObject({
    title: ' Crypto ',
    ruleType: 'GAINERS',
    showCount: 0,
  });
});

test('shows favourites on all children of the favourites tab of the home page', () => {
  const parent = { ...crypto, dataType: 'WATCHLIST', ruleType: '' };
  const child = { ...crypto, dataType: 'RULE' };
  expect(isWatchlist(toHomeListConfig(parent, child))).toBe(true);
  // On the market page the child's own "RULE" wins over the parent's "WATCHLIST".
  expect(isWatchlist(toTabListConfig(parent, child))).toBe(false);
  expect(isWatchlist(toHomeListConfig(crypto, child))).toBe(false);
});

test('translates titles into Russian', () => {
  const titles = withRussianTitles([tradfi, crypto]).map(({ title, children }) => [
    title,
    children[0]?.title,
  ]);
  // "Stocks" is translated below the TradFi tab but not below the crypto tab, so the result
  // depends on the parent.
  expect(titles).toEqual([
    ['Традиционные финансы', 'Акции'],
    ['Криптовалюты', 'Stocks'],
  ]);
});

describe('symbols of a tab', () => {
  const list = toTabListConfig(crypto);
  // SOL's 10 and ADA's 9 would change places if they were compared as text. DOGE has the highest
  // change, so it would come first if its exclusion failed.
  const rose = { BTC: '1.5', ETH: '-2', SOL: '10', XRP: '0', ADA: '9', DOGE: '100' };
  beforeEach(async () => {
    await resetKvStore();
    for (const [symbol, change] of Object.entries(rose)) {
      const ticker = { close: '1', rose: change, high: '1', low: '1', amount: '1' };
      tickers.spot.short.set(symbol, ticker);
    }
  });

  const tabSymbols = readTabSymbols({
    pinnedSymbolList: [
      { symbol: 'eth', sort: 2 },
      { symbol: 'XRP', sort: '1' },
    ],
    excludedSymbolList: [{ symbol: 'DOGE', marketType: 'SPOT' }],
    symbolList: null,
  });
  // XRP is left out, so it can reach the list only as a pinned symbol.
  const coins = ['BTC', 'ETH', 'SOL', 'ADA', 'DOGE'];
  const traded = {
    items: coins.map(
      (symbol, sort): TabItem => ({ market: 'spot', symbol, sort, displayName: '', badge: '' }),
    ),
    isListed: ({ symbol }: SymbolRef) => coins.includes(symbol),
  };
  const symbols = (items: readonly TabItem[]) => items.map(({ symbol }) => symbol);

  test('lists pinned symbols first, ranks the others by the rule, and limits their number', () => {
    const items = buildTabItems(list, tabSymbols, traded);
    // The limit of 3 includes the pinned symbols: XRP (sort 1) and ETH (sort 2) leave one place,
    // which goes to SOL with 10.
    expect(symbols(rankTabItems(list, items, 'Normal'))).toEqual(['XRP', 'ETH', 'SOL']);
    // A negative count lifts the limit.
    const all = { ...list, showCount: -1 };
    expect(symbols(rankTabItems(all, items, 'Normal'))).toEqual([
      'XRP',
      'ETH',
      'SOL',
      'ADA',
      'BTC',
    ]);
    // A sort chosen by the user also moves the pinned symbols: ETH with -2 comes before XRP with
    // 0.
    expect(symbols(rankTabItems(all, items, 'Rise_Ascending'))).toEqual([
      'ETH',
      'XRP',
      'BTC',
      'ADA',
      'SOL',
    ]);
  });

  test('uses the symbols that the exchange names', () => {
    // Without the hyphen, both records name "BTCX", so one item remains. The text "broken" isn't a
    // record and is skipped.
    const symbolList = [{ symbol: 'BTC-X', sort: 5 }, { symbol: 'BTCX', sort: 1 }, 'broken'];
    const items = buildTabItems(list, readTabSymbols({ symbolList }), traded);
    expect(items).toMatchObject({ pinned: [], others: [{ market: 'spot', symbol: 'BTCX' }] });
    expect(items.others).toHaveLength(1);
  });

  test('recognizes favourites in different spellings', () => {
    const favourites = ['btc-usdt', 'BTCUSDT', 'eth-usdt', 'SOLUSDT'].map((symbol) => ({
      market: 'spot' as const,
      symbol,
    }));
    // Excludes "eth-usdt" too, although it is spelt differently.
    const tabSymbols = readTabSymbols({ excludedSymbolList: [{ symbol: 'ETHUSDT' }] });
    expect(symbols(favouriteItems(list, favourites, tabSymbols))).toEqual(['BTCUSDT', 'SOLUSDT']);
  });

  const itemKeysOnHomePage = (tab: Partial<MarketTab>, received: unknown) => {
    const tabSymbols = readTabSymbols(received);
    // The scope "ALL" leaves the market open, so `withOneMarket` has to settle it before the items
    // are built.
    const home = withOneMarket(toHomeListConfig({ ...crypto, scope: 'ALL', ...tab }), tabSymbols);
    return rankTabItems(home, buildTabItems(home, tabSymbols, traded), 'Normal').map(itemKey);
  };

  test("ranks the exchange's symbols by the rule on the home page, below the pinned ones", () => {
    const pinnedSymbolList = [
      { symbol: 'ETH', sort: 2 },
      { symbol: 'ADA', sort: 1 },
    ];
    const symbolList = [{ symbol: 'BTC' }, { symbol: 'SOL' }, { symbol: 'GONE' }];
    // ADA and ETH keep their pinned order, although ETH fell. Below them, SOL with 10 passes BTC
    // with 1.5, and "GONE", which isn't among the coins, must not appear.
    const expected = ['spot_ADA', 'spot_ETH', 'spot_SOL', 'spot_BTC'];
    expect(itemKeysOnHomePage({ dataType: 'SYMBOL' }, { pinnedSymbolList, symbolList })).toEqual(
      expected,
    );
  });

  // In the second case ADA names no market itself, but the contract beside it makes it a future as
  // well.
  test.each([
    ['has a hyphen between its coins', {}, [{ symbol: 'XAU-USD' }], 'spot_XAUUSD'],
    [
      'is listed together with a contract',
      {},
      [{ symbol: 'SOL', marketType: 'futures' }, { symbol: 'ADA' }],
      'future_ADA',
    ],
    ['is on a tab for contracts', { title: '热门合约' }, [{ symbol: 'BTC' }], 'future_BTC'],
  ])('determines the market of a symbol that %s', (_, tab, symbolList, expected) => {
    expect(itemKeysOnHomePage(tab, { symbolList })).toContain(expected);
  });
});

test('rejects a banner with a time out of range', () => {
  // One millisecond more than a `Date` can hold.
  expect(() => readTradfiBanner({ nextOpenTime: 8.64e15 + 1 })).toThrow('a time');
});

// The first four are the same instant: 07:10 at -05:00 is 12:10 in UTC, and a time without an
// offset counts as UTC wherever the test runs. Unreadable times give null instead of an error.
test.each([
  [1741003800000, 1741003800000],
  ['1741003800000', 1741003800000],
  ['2025-03-03T12:10:00', 1741003800000],
  ['2025-03-03 07:10:00-05:00', 1741003800000],
  [' ', null],
  ['soon', null],
  [undefined, null],
])("reads the banner's time %j as %j", (nextOpenTime, expected) => {
  expect(readTradfiBanner({ nextOpenTime }).nextOpenTime).toBe(expected);
});
