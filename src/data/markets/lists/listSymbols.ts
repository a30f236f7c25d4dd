import type { MarketType } from '../MarketType';
import type { MarketSymbol } from '../symbols/MarketSymbol';
import { tradedCoin } from '../symbols/symbolNames';
import type { SymbolTag } from '../symbols/symbolTags';

/** Filters for the symbols of a list. A filter that is missing or "ALL" matches everything. */
export interface MarketListQuery {
  readonly market: MarketType;
  /**
   * `market`: open for trading and no longer new. `search`: all symbols, including new and upcoming
   * ones. `recommended`: the first twenty that are open for trading.
   */
  readonly source?: 'market' | 'search' | 'recommended';
  readonly quote?: string;
  /** Name of the traded coin, not its display name. */
  readonly base?: string;
  /** Category of spot pairs, such as "defi", from their own records (`cTag`). */
  readonly category?: string;
  readonly tag?: SymbolTag | undefined;
  readonly limit?: number;
}

/**
 * Returns the key under which the list's sort order is stored on the device, so its format must not
 * change. Search results have the quote "ALL", because the key without a quote belongs to the
 * favourites.
 */
export const marketListKey = ({
  market,
  source,
  quote = source === 'search' ? 'ALL' : '',
  base = '',
  limit,
  tag,
}: MarketListQuery) => [market, quote, base, limit ?? 'null', tag?.id ?? 'null'].join('_');

const RECOMMENDED_COUNT = 20;

/** Normalizes a symbol: its spellings differ in case and in the hyphen between the coins. */
const normalizeSymbol = (text: string) => text.replaceAll('-', '').toUpperCase();

const matchesFilter = (filter = '', text: string) =>
  filter === '' || filter.toUpperCase() === 'ALL' || filter.toUpperCase() === text.toUpperCase();

/** Every symbol matches an empty category. Contracts have no categories, so they always match. */
const isOfCategory = ({ record }: MarketSymbol, category = '') =>
  matchesFilter(category, '') ||
  !('cTag' in record) ||
  record.cTag.some((tag) => matchesFilter(category, tag));

const compareInExchangeOrder = (one: MarketSymbol, other: MarketSymbol) =>
  other.pinnedTag - one.pinnedTag || one.sort - other.sort;

/** Returns the symbols of a list in the exchange's order, pinned ones first. */
export function listSymbols(
  symbols: Iterable<MarketSymbol>,
  query: MarketListQuery,
  now: number,
): MarketSymbol[] {
  const { source = 'market', quote, base, category, tag, limit } = query;
  const tagged = new Set(tag?.symbols.map(normalizeSymbol));
  const isInList = (symbol: MarketSymbol) => {
    if (source === 'search') return true;
    if (symbol.openTime >= now) return false;
    if (source === 'recommended') return true;
    return (
      !symbol.isNew &&
      matchesFilter(quote, symbol.quote) &&
      matchesFilter(base, tradedCoin(symbol)) &&
      isOfCategory(symbol, category) &&
      (tagged.size === 0 || tagged.has(symbol.symbol))
    );
  };
  const maxCount = limit ?? (source === 'recommended' ? RECOMMENDED_COUNT : undefined);
  return [...symbols].filter(isInList).sort(compareInExchangeOrder).slice(0, maxCount);
}

/**
 * Returns upcoming symbols, the next launch first, followed by new ones, the latest launch first.
 */
export function listNewListings(
  symbols: Iterable<MarketSymbol>,
  { quote, category }: Pick<MarketListQuery, 'quote' | 'category'>,
  now: number,
): MarketSymbol[] {
  const matching = [...symbols].filter(
    (symbol) => matchesFilter(quote, symbol.quote) && isOfCategory(symbol, category),
  );
  const upcoming = matching.filter((symbol) => symbol.openTime > now);
  const launched = matching.filter((symbol) => symbol.openTime <= now && symbol.isNew);
  return [
    ...upcoming.sort((one, other) => one.openTime - other.openTime),
    ...launched.sort((one, other) => other.openTime - one.openTime),
  ];
}
