import type { MarketType } from '../MarketType';
import type { MarketSymbol } from '../symbols/MarketSymbol';
import { tradedCoin } from '../symbols/symbolNames';
import type { SymbolTag } from '../symbols/symbolTags';

/** Which symbols a list shows; what isn't given, or is "ALL", lets all of them through. */
export interface MarketListQuery {
  readonly market: MarketType;
  /**
   * "market" has what is traded and no longer new, "search" also what is new or opens later,
   * "recommended" the first twenty.
   */
  readonly source?: 'market' | 'search' | 'recommended';
  readonly quote?: string;
  /** The coin that is traded, by its own name. */
  readonly base?: string;
  /** A category of spot pairs, such as "defi". */
  readonly category?: string;
  readonly tag?: SymbolTag | undefined;
  readonly limit?: number;
}

/**
 * The chosen order of a list is kept under it, so it must never change. What a search finds has an
 * order of its own: favourites are the list without a quote.
 */
export const marketListKey = ({
  market,
  source,
  quote = source === 'search' ? 'ALL' : '',
  base = '',
  limit,
  tag,
}: MarketListQuery) => [market, quote, base, limit ?? 'null', tag?.id ?? 'null'].join('_');

const RECOMMENDED = 20;

/** Spellings differ in case and in the "-" between the coins. */
const plain = (text: string) => text.replaceAll('-', '').toUpperCase();

const lets = (filter = '', text: string) =>
  filter === '' || filter.toUpperCase() === 'ALL' || filter.toUpperCase() === text.toUpperCase();

/** Contracts have no categories: none keeps them out. */
const isOfCategory = ({ record }: MarketSymbol, category = '') =>
  lets(category, '') || !('cTag' in record) || record.cTag.some((one) => lets(category, one));

const inExchangeOrder = (one: MarketSymbol, other: MarketSymbol) =>
  other.pinnedTag - one.pinnedTag || one.sort - other.sort;

/** The symbols of a list in the exchange's own order. */
export function listSymbols(
  symbols: Iterable<MarketSymbol>,
  query: MarketListQuery,
  now: number,
): MarketSymbol[] {
  const { source = 'market', quote, base, category, tag, limit } = query;
  const tagged = new Set(tag?.symbols.map(plain));
  const belongs = (one: MarketSymbol) => {
    if (source === 'search') return true;
    if (one.openTime >= now) return false;
    if (source === 'recommended') return true;
    return (
      !one.isNew &&
      lets(quote, one.quote) &&
      lets(base, tradedCoin(one)) &&
      isOfCategory(one, category) &&
      (tagged.size === 0 || tagged.has(one.symbol))
    );
  };
  const most = limit ?? (source === 'recommended' ? RECOMMENDED : undefined);
  return [...symbols].filter(belongs).sort(inExchangeOrder).slice(0, most);
}

/** Those that open next, the soonest first, then those that have just opened, the latest first. */
export function listNewListings(
  symbols: Iterable<MarketSymbol>,
  { quote, category }: Pick<MarketListQuery, 'quote' | 'category'>,
  now: number,
): MarketSymbol[] {
  const wanted = [...symbols].filter(
    (one) => lets(quote, one.quote) && isOfCategory(one, category),
  );
  const coming = wanted.filter((one) => one.openTime > now);
  const launched = wanted.filter((one) => one.openTime <= now && one.isNew);
  return [
    ...coming.sort((one, other) => one.openTime - other.openTime),
    ...launched.sort((one, other) => other.openTime - one.openTime),
  ];
}
