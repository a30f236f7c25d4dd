import { useStore } from 'zustand';
import type { MarketType } from '@/data/markets';
import { colourFilter } from './colourFilter';
import { useFavourites } from './useFavourites';

/** A colour that no favourite has any more filters nothing. */
export function useColourFilter(market: MarketType): number {
  const group = useStore(colourFilter, (groups) => groups[market]);
  const { favourites } = useFavourites(market);
  return favourites.some((one) => one.group === group) ? group : 0;
}
