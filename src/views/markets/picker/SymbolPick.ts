import type { SymbolRef } from '@/data/markets';

/** Symbol that the user chose, and the list in which they found it. */
export interface SymbolPick extends SymbolRef {
  /** Quote coin of the list; empty for favourites and search results. */
  readonly quote: string;
  /** `FAVOURITES_TAG` if chosen from the favourites, otherwise empty. */
  readonly tag: string;
}

export const FAVOURITES_TAG = 'COLLECT';
