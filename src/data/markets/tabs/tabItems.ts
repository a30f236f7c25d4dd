import { type MarketSymbol, type MarketType, marketTypeOf, type SymbolRef } from '@/data/markets';
import { optionalRecord, record, wholeNumber } from '@/lib/read';
import { lenientListOrEmpty, plainText, upperCaseCode } from './readers';
import { marketsOf, type TabListConfig } from './TabListConfig';

const readSymbol = record({
  /** With or without a hyphen between the coins: "BTC-USDT", "BTCUSDT". */
  symbol: upperCaseCode,
  /** "SPOT", "FUTURES", or empty for the market of the tab. */
  marketType: upperCaseCode,
  badge: plainText,
  sort: wholeNumber,
  displayName: plainText,
});

/** Symbol that the exchange has put on a tab. */
type TabSymbol = ReturnType<typeof readSymbol>;

export const readTabSymbols = optionalRecord({
  pinnedSymbolList: lenientListOrEmpty(readSymbol),
  excludedSymbolList: lenientListOrEmpty(readSymbol),
  symbolList: lenientListOrEmpty(readSymbol),
});

export type TabSymbols = ReturnType<typeof readTabSymbols>;

/** Row of a tab. Contains no prices, which the rendered row reads itself. */
export interface TabItem extends SymbolRef {
  readonly displayName: string;
  readonly badge: string;
  readonly sort: number;
}

/** Pinned symbols stay on top in every sort order. */
export interface TabItems {
  readonly pinned: readonly TabItem[];
  readonly others: readonly TabItem[];
}

export const itemKey = ({ market, symbol }: SymbolRef) => `${market}_${symbol}`;

const compareKeys = (one: TabItem, other: TabItem) => (itemKey(one) < itemKey(other) ? -1 : 1);

const sortItems = (items: readonly TabItem[]) =>
  [...items].sort((one, other) => one.sort - other.sort || compareKeys(one, other));

const normalizeSymbol = (symbol: string) => symbol.replaceAll('-', '').toUpperCase();

/**
 * Converts symbols to rows. A symbol without a market belongs to the list's market, and is skipped
 * if the list has two.
 */
function itemsOf(list: TabListConfig, symbols: readonly TabSymbol[]): TabItem[] {
  const markets = marketsOf(list);
  const defaultMarket = markets.length === 1 ? markets[0] : undefined;
  return symbols.flatMap(({ marketType, symbol, displayName, badge, sort }) => {
    const market = /^(SPOT|FUTURES)$/.test(marketType) ? marketTypeOf(marketType) : defaultMarket;
    return market && normalizeSymbol(symbol)
      ? [{ market, symbol: normalizeSymbol(symbol), displayName, badge, sort }]
      : [];
  });
}

const isHyphenated = ({ symbol }: TabSymbol) => symbol.split('-').filter(Boolean).length > 1;

/** Returns whether the home page must know which symbols are listed before it can show the list. */
export const needsListedSymbols = ({ pinnedSymbolList, symbolList }: TabSymbols) =>
  ![...pinnedSymbolList, ...symbolList].every(isHyphenated);

/** Symbols that are listed at the moment. */
export interface ListedSymbols {
  /** Rows for a tab for which the exchange names no symbols. */
  readonly items: readonly TabItem[];
  readonly isListed: (symbolRef: SymbolRef) => boolean;
}

/**
 * On the home page, skips symbols that aren't listed, except those with a hyphen, such as
 * "BTC-USDT".
 */
const visibleItemsOf = (
  list: TabListConfig,
  symbols: readonly TabSymbol[],
  { isListed }: ListedSymbols,
) =>
  symbols.flatMap((symbol) => {
    const isVisible = (item: TabItem) =>
      list.page === 'market' || isHyphenated(symbol) || isListed(item);
    return itemsOf(list, [symbol]).filter(isVisible);
  });

const keysOf = (items: readonly TabItem[]) => new Set(items.map(itemKey));

/** Removes duplicates and the items with these keys. */
function removeKeys(items: readonly TabItem[], keys: ReadonlySet<string>): TabItem[] {
  const seenKeys = new Set(keys);
  return items.filter((item) => {
    const isFirst = !seenKeys.has(itemKey(item));
    seenKeys.add(itemKey(item));
    return isFirst;
  });
}

/** Returns all symbols with the list's quote coin that are open for trading. */
export function tradableItems(
  { quoteCoin }: TabListConfig,
  symbols: Iterable<MarketSymbol>,
  now: number,
): TabItem[] {
  const hasAllQuotes = ['', 'ALL'].includes(quoteCoin);
  return [...symbols]
    .filter(
      ({ openTime, quote }) =>
        openTime <= now && (hasAllQuotes || quote.toUpperCase() === quoteCoin),
    )
    .map(({ market, symbol, sort }) => ({ market, symbol, sort, displayName: '', badge: '' }));
}

/** Used until the exchange has responded. */
const NO_SYMBOLS: TabSymbols = { pinnedSymbolList: [], excludedSymbolList: [], symbolList: [] };

const FUTURES = /FUTURE|CONTRACT|合约/;

/**
 * Limits a list on the home page to one market: that of the first symbol that specifies one, or
 * else the one that the tab's settings or title mention.
 */
export function withOneMarket(
  list: TabListConfig,
  { symbolList, pinnedSymbolList }: TabSymbols = NO_SYMBOLS,
): TabListConfig {
  if (list.page === 'market') return list;
  const { scope, dataType, fixedType, title } = list;
  const symbolWithMarket = [...symbolList, ...pinnedSymbolList].find(
    ({ marketType }) => marketType !== '',
  );
  const marketText =
    symbolWithMarket?.marketType ?? `${scope} ${dataType} ${fixedType} ${title}`.toUpperCase();
  const market: MarketType = FUTURES.test(marketText) ? 'future' : 'spot';
  return { ...list, scope: market === 'future' ? 'FUTURES' : 'SPOT' };
}

/**
 * Returns the rows of a tab: the symbols that the exchange has put there, or all traded symbols if
 * there are none. Excluded symbols are left out.
 */
export function buildTabItems(
  list: TabListConfig,
  { pinnedSymbolList, excludedSymbolList, symbolList }: TabSymbols = NO_SYMBOLS,
  listed: ListedSymbols,
): TabItems {
  const excluded = keysOf(itemsOf(list, excludedSymbolList));
  const pinned = removeKeys(sortItems(visibleItemsOf(list, pinnedSymbolList, listed)), excluded);
  const named = visibleItemsOf(list, symbolList, listed);
  const candidates = named.length === 0 ? listed.items : named;
  const others = removeKeys(sortItems(candidates), new Set([...excluded, ...keysOf(pinned)]));
  return { pinned, others };
}

/**
 * Returns the user's favourites in their own order, without those that the exchange excludes from
 * the tab.
 */
export function favouriteItems(
  list: TabListConfig,
  favourites: readonly SymbolRef[],
  { excludedSymbolList }: TabSymbols = NO_SYMBOLS,
): TabItem[] {
  const items = favourites.map(({ market, symbol }, sort) => ({
    market,
    symbol: normalizeSymbol(symbol),
    sort,
    displayName: '',
    badge: '',
  }));
  return removeKeys(items, keysOf(itemsOf(list, excludedSymbolList)));
}
