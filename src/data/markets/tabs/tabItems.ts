import { type Listed, type MarketSymbol, marketTypeOf } from '@/data/markets';
import { record, wholeNumber } from '@/lib/read';
import { code, plainText, records } from './readers';
import { isRuleList, marketsOf, type TabList } from './TabList';

const readSymbol = record({
  symbol: (value) => code(value).replaceAll('-', ''),
  /** "SPOT", "FUTURES", or empty for the tab's own market. */
  marketType: code,
  badge: plainText,
  sort: wholeNumber,
  displayName: plainText,
});

/** A symbol that the exchange has put on a tab. */
type TabSymbol = ReturnType<typeof readSymbol>;

export const readTabSymbols = record({
  pinnedSymbolList: records(readSymbol),
  excludedSymbolList: records(readSymbol),
  symbolList: records(readSymbol),
});

type TabSymbols = ReturnType<typeof readTabSymbols>;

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

/** Symbols that don't name their market are on that of the list, if it has just one. */
function itemsOf(list: TabList, symbols: readonly TabSymbol[]): TabItem[] {
  const markets = marketsOf(list);
  const usual = markets.length === 1 ? markets[0] : undefined;
  return symbols.flatMap(({ marketType, symbol, displayName, badge, sort }) => {
    const market = /^(SPOT|FUTURES)$/.test(marketType) ? marketTypeOf(marketType) : usual;
    return market && symbol ? [{ market, symbol, displayName, badge, sort }] : [];
  });
}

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

/** What the exchange has put on a tab; `traded` stands in where it names no symbols for a rule. */
export function splitTabSymbols(
  list: TabList,
  { pinnedSymbolList, excludedSymbolList, symbolList }: TabSymbols = NO_SYMBOLS,
  traded: readonly TabItem[],
): TabItems {
  const excluded = keysOf(itemsOf(list, excludedSymbolList));
  const pinned = without(inTabOrder(itemsOf(list, pinnedSymbolList)), excluded);
  const named = itemsOf(list, symbolList);
  const candidates = named.length === 0 && isRuleList(list) ? traded : named;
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
    symbol,
    sort,
    displayName: '',
    badge: '',
  }));
  return without(items, keysOf(itemsOf(list, excludedSymbolList)));
}
