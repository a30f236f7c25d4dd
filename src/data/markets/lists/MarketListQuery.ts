import type { MarketType } from '../MarketType';
import type { SymbolTag } from '../symbols/SymbolTag';

/** Which symbols a list shows; what isn't given, or is "ALL", lets all of them through. */
export interface MarketListQuery {
  readonly market: MarketType;
  /**
   * "market" has what is traded and no longer new, "search" also what is new or opens later,
   * "recommended" the first twenty.
   */
  readonly source?: 'market' | 'search' | 'recommended';
  readonly quote?: string;
  readonly base?: string;
  /** A category of spot pairs, such as "defi". */
  readonly category?: string;
  readonly tag?: SymbolTag | undefined;
  readonly limit?: number;
}

/** The chosen order of a list is kept under it, so it must never change. */
export const marketListKey = ({ market, quote = '', base = '', limit, tag }: MarketListQuery) =>
  [market, quote, base, limit ?? 'null', tag?.id ?? 'null'].join('_');
