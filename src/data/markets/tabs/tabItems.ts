import { type Listed, type MarketSymbol, type MarketType, marketTypeOf } from '@/data/markets';
import { optionalRecord, record, wholeNumber } from '@/lib/read';
import { code, plainText, records } from './readers';
import { marketsOf, type TabList } from './TabList';

const readSymbol = record({
  /** "BTCUSDT", or "BTC-USDT", which names its coins. */
  symbol: code,
  /** "SPOT", "FUTURES", or empty for the tab's own market. */
  marketType: code,
  badge: plainText,
  sort: wholeNumber,
  displayName: plainText,
});

/** A symbol that the exchange has put on a tab. */
type TabSymbol = ReturnType<typeof readSymbol>;

export const readTabSymbols = optionalRecord({
  pinnedSymbolList: records(readSymbol),
  excludedSymbolList: records(readSymbol),
  symbolList: records(readSymbol),
});

export type TabSymbols = ReturnType<typeof readTabSymbols>;

/** One row of a tab. It never changes: prices are read by the row itself. */
export interface TabItem extends Listed {
  readonly displayName: string;
  readonly badge: string;
  readonly sort: number;
}

/** The pinned ones stay above the others in every order. */
export interface TabItems {
  readonly pinned: readonly TabItem[];
  readonly others: readonly TabItem[];
}

export const itemKey = ({ market, symbol }: Listed) => `${market}_${symbol}`;

const compareKeys = (one: TabItem, other: TabItem) => (itemKey(one) < itemKey(other) ? -1 : 1);

const inTabOrder = (items: readonly TabItem[]) =>
  [...items].sort((one, other) => one.sort - other.sort || compareKeys(one, other));

const plain = (symbol: string) => symbol.replaceAll('-', '').toUpperCase();

/** Symbols that don't name their market are on that of the list, if it has just one. */
function itemsOf(list: TabList, symbols: readonly TabSymbol[]): TabItem[] {
  const markets = marketsOf(list);
  const usual = markets.length === 1 ? markets[0] : undefined;
  return symbols.flatMap(({ marketType, symbol, displayName, badge, sort }) => {
    const market = /^(SPOT|FUTURES)$/.test(marketType) ? marketTypeOf(marketType) : usual;
    return market && plain(symbol)
      ? [{ market, symbol: plain(symbol), displayName, badge, sort }]
      : [];
  });
}

const namesItsCoins = ({ symbol }: TabSymbol) => symbol.split('-').filter(Boolean).length > 1;

/** Whether only what is traded tells which of these symbols a list of the home page shows. */
export const mayHide = ({ pinnedSymbolList, symbolList }: TabSymbols) =>
  ![...pinnedSymbolList, ...symbolList].every(namesItsCoins);

/** What there is on the markets at this moment. */
export interface Traded {
  /** Stand in where the exchange names no symbols. */
  readonly items: readonly TabItem[];
  readonly isListed: (listed: Listed) => boolean;
}

/** The home page hides what isn't listed, unless the exchange names its coins. */
const shownItemsOf = (list: TabList, symbols: readonly TabSymbol[], { isListed }: Traded) =>
  symbols.flatMap((one) => {
    const isShown = (item: TabItem) =>
      list.page === 'market' || namesItsCoins(one) || isListed(item);
    return itemsOf(list, [one]).filter(isShown);
  });

const keysOf = (items: readonly TabItem[]) => new Set(items.map(itemKey));

/** Each item once, and none of those that are elsewhere already. */
function without(items: readonly TabItem[], keys: ReadonlySet<string>): TabItem[] {
  const taken = new Set(keys);
  return items.filter((item) => {
    const isFirst = !taken.has(itemKey(item));
    taken.add(itemKey(item));
    return isFirst;
  });
}

/** Everything that is traded on the list's markets. */
export function ruleItems(
  { quoteCoin }: TabList,
  symbols: Iterable<MarketSymbol>,
  now: number,
): TabItem[] {
  const isEvery = ['', 'ALL'].includes(quoteCoin);
  return [...symbols]
    .filter(
      ({ openTime, quote }) => openTime <= now && (isEvery || quote.toUpperCase() === quoteCoin),
    )
    .map(({ market, symbol, sort }) => ({ market, symbol, sort, displayName: '', badge: '' }));
}

/** Until the exchange has answered, a tab has none. */
const NO_SYMBOLS: TabSymbols = { pinnedSymbolList: [], excludedSymbolList: [], symbolList: [] };

const FUTURES = /FUTURE|CONTRACT|合约/;

/**
 * A list of the home page shows one market: that of the first symbol which names one, or else the one
 * that the tab's own words speak of.
 */
export function withOneMarket(
  list: TabList,
  { symbolList, pinnedSymbolList }: TabSymbols = NO_SYMBOLS,
): TabList {
  if (list.page === 'market') return list;
  const { scope, dataType, fixedType, title } = list;
  const named = [...symbolList, ...pinnedSymbolList].find(({ marketType }) => marketType !== '');
  const words = named?.marketType ?? `${scope} ${dataType} ${fixedType} ${title}`.toUpperCase();
  const market: MarketType = FUTURES.test(words) ? 'future' : 'spot';
  return { ...list, scope: market === 'future' ? 'FUTURES' : 'SPOT' };
}

/** What the exchange has put on a tab. */
export function splitTabSymbols(
  list: TabList,
  { pinnedSymbolList, excludedSymbolList, symbolList }: TabSymbols = NO_SYMBOLS,
  traded: Traded,
): TabItems {
  const excluded = keysOf(itemsOf(list, excludedSymbolList));
  const pinned = without(inTabOrder(shownItemsOf(list, pinnedSymbolList, traded)), excluded);
  const named = shownItemsOf(list, symbolList, traded);
  const candidates = named.length === 0 ? traded.items : named;
  const others = without(inTabOrder(candidates), new Set([...excluded, ...keysOf(pinned)]));
  return { pinned, others };
}

/** The user's favourites, in their own order, less what the exchange keeps off the tab. */
export function favouriteItems(
  list: TabList,
  favourites: readonly Listed[],
  { excludedSymbolList }: TabSymbols = NO_SYMBOLS,
): TabItem[] {
  const items = favourites.map(({ market, symbol }, sort) => ({
    market,
    symbol: plain(symbol),
    sort,
    displayName: '',
    badge: '',
  }));
  return without(items, keysOf(itemsOf(list, excludedSymbolList)));
}
