/*
 * Describes one marked symbol, and the colour that `toggleFavourite` gives a new mark.
 */
import type { MarketType } from '@/data/markets';

export interface Favourite {
  readonly market: MarketType;
  readonly symbol: string;
  /** The colour group, 1 to 5. */
  readonly group: number;
}

export const FIRST_GROUP = 1;
