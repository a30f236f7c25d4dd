import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';
import type { Favourite } from './lists/changes';

export const NO_FILTER: Readonly<Record<MarketType, number>> = { spot: 0, future: 0 };

/** The colour to which each list of favourites is narrowed; 0 for all. */
export const colourFilter = createStore(() => NO_FILTER);

/** Shows only the favourites of one colour; 0 shows all. */
export const chooseColourFilter = (market: MarketType, group: number) =>
  colourFilter.setState({ [market]: group });

/** A colour that no favourite has any more filters nothing, also not when it is used again. */
export function forgetUnusedFilter(market: MarketType, favourites: readonly Favourite[]) {
  const chosen = colourFilter.getState()[market];
  if (chosen > 0 && favourites.every(({ group }) => group !== chosen))
    chooseColourFilter(market, 0);
}

export const useColourFilter = (market: MarketType): number =>
  useStore(colourFilter, (groups) => groups[market]);
