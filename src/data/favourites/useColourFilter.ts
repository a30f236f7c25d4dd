/*
 * Re-renders a component only when the filter of its own market changes.
 */
import { useStore } from 'zustand';
import type { MarketType } from '@/data/markets';
import { colourFilter } from './colourFilter';

export const useColourFilter = (market: MarketType): number =>
  useStore(colourFilter, (groups) => groups[market]);
