import type { MarketType } from '@/data/markets';

export interface Favourite {
  readonly market: MarketType;
  readonly symbol: string;
  /** Colour group, 1 to 5. */
  readonly group: number;
}

export const DEFAULT_GROUP = 1;

/**
 * Change that the user makes to their favourites. It can be applied to any version of the list,
 * including one that another device has changed.
 */
export type FavouriteChange =
  /** With `group: null`, a favourite keeps the colour that another device may have given it. */
  | { readonly kind: 'set'; readonly symbol: string; readonly group: number | null }
  | { readonly kind: 'add'; readonly symbols: readonly string[] }
  | { readonly kind: 'remove'; readonly symbol: string }
  /**
   * New order, in which removed symbols are missing. `from` is the list that the user has
   * reordered, to distinguish their removals from changes made on other devices.
   */
  | {
      readonly kind: 'arrange';
      readonly symbols: readonly string[];
      readonly from: readonly string[];
    };

const symbolsOf = (list: readonly Favourite[]) => list.map(({ symbol }) => symbol);

export function applyChange(
  market: MarketType,
  list: readonly Favourite[],
  change: FavouriteChange,
): readonly Favourite[] {
  const bySymbol = new Map(list.map((favourite) => [favourite.symbol, favourite]));
  const favourite = (symbol: string) =>
    bySymbol.get(symbol) ?? { market, symbol, group: DEFAULT_GROUP };

  switch (change.kind) {
    case 'set': {
      const current = favourite(change.symbol);
      const changed = { ...current, group: change.group ?? current.group };
      return [...bySymbol.set(change.symbol, changed).values()];
    }
    case 'add':
      return [...new Set([...symbolsOf(list), ...change.symbols])].map(favourite);
    case 'remove':
      return list.filter(({ symbol }) => symbol !== change.symbol);
    case 'arrange': {
      const { symbols, from } = change;
      const removedElsewhere = new Set(from.filter((symbol) => !bySymbol.has(symbol)));
      const addedElsewhere = symbolsOf(list).filter((symbol) => !from.includes(symbol));
      return [...new Set([...symbols, ...addedElsewhere])]
        .filter((symbol) => !removedElsewhere.has(symbol))
        .map(favourite);
    }
  }
}
