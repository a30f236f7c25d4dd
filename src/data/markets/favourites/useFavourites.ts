import { useStore } from 'zustand';
import { type MarketList, type MarketType, marketListKey, useRankedSymbols } from '@/data/markets';
import { favouriteStores } from './favouriteStores';
import type { ListState } from './lists/FavouriteList';

export const useFavourites = (market: MarketType): ListState => useStore(favouriteStores[market]);

/** The colour group of a symbol's star; 0 for one that isn't a favourite. */
export const useFavourite = (market: MarketType, symbol: string): number =>
  useStore(
    favouriteStores[market],
    ({ favourites }) => favourites.find((one) => one.symbol === symbol)?.group ?? 0,
  );

/** The favourites of one market as a list with live prices, in the user's own order. */
export function useFavouriteList(market: MarketType, keyword?: string): MarketList {
  const { status, favourites } = useFavourites(market);
  const options = { listKey: marketListKey({ market }), keyword };
  return { status, symbols: useRankedSymbols(market, favourites, options) };
}
