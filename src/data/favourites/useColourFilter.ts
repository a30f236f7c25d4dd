import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';
import { useFavourites } from './useFavourites';

const chosen = createStore<Record<MarketType, number>>(() => ({ spot: 0, future: 0 }));

/** Shows only the favourites of one colour; 0 shows all. */
export const chooseColourFilter = (market: MarketType, group: number) =>
  chosen.setState({ [market]: group });

/** A colour that no favourite has any more filters nothing. */
export function useColourFilter(market: MarketType): number {
  const group = useStore(chosen, (groups) => groups[market]);
  const { favourites } = useFavourites(market);
  return favourites.some((one) => one.group === group) ? group : 0;
}
