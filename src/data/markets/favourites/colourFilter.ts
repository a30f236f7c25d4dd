import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';
import type { Favourite } from './lists/favouriteChange';

export const NO_FILTER: Readonly<Record<MarketType, number>> = { spot: 0, future: 0 };

/** Colour group by which the favourites of each market are filtered. 0 shows all. */
export const colourFilter = createStore(() => NO_FILTER);

/** Shows only favourites of one colour group. 0 shows all. */
export const setColourFilter = (market: MarketType, group: number) =>
  colourFilter.setState({ [market]: group });

/**
 * Resets the filter if no favourite has its colour any more. Otherwise it would take effect again
 * when the colour is used again.
 */
export function resetUnusedFilter(market: MarketType, favourites: readonly Favourite[]) {
  const selectedGroup = colourFilter.getState()[market];
  if (selectedGroup > 0 && favourites.every(({ group }) => group !== selectedGroup))
    setColourFilter(market, 0);
}

export const useColourFilter = (market: MarketType): number =>
  useStore(colourFilter, (groups) => groups[market]);
