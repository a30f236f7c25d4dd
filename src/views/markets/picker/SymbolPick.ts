import type { Listed } from '@/data/markets';

/** A symbol and the list in which it was found. */
export interface SymbolPick extends Listed {
  /** The coin whose prices the list shows; empty for favourites. */
  readonly quote: string;
  /** "COLLECT" for the favourites. */
  readonly tag: string;
}

export const FAVOURITES_TAG = 'COLLECT';
