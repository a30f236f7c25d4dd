import { useStore } from 'zustand';
import { type MarketList, type MarketType, marketListKey, useRankedSymbols } from '@/data/markets';
import { favouriteStores } from './favouriteStores';
import type { FavouriteListState } from './lists/FavouriteList';

export const useFavourites = (market: MarketType): FavouriteListState =>
  useStore(favouriteStores[market]);

/** Returns the colour group of a favourite, or 0 if the symbol isn't one. */
export const useFavouriteGroup = (market: MarketType, symbol: string): number =>
  useStore(
    favouriteStores[market],
    ({ favourites }) => favourites.find((favourite) => favourite.symbol === symbol)?.group ?? 0,
  );

/** Returns the favourites of one market in display order, and keeps their prices live. */
export function useFavouriteList(market: MarketType, keyword?: string): MarketList {
  const { status, favourites } = useFavourites(market);
  const options = { listKey: marketListKey({ market }), keyword };
  return { status, symbols: useRankedSymbols(market, favourites, options) };
}
