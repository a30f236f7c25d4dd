import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** What an order book shows. */
export type BookSides = 'both' | 'asks' | 'bids';

const chosen = createStore<BookSides>(() => 'both');

/** One choice for all symbols, as long as the app runs. */
export const useBookSides = (): BookSides => useStore(chosen);

export const chooseBookSides = (sides: BookSides) => chosen.setState(sides, true);
