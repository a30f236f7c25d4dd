import { createStore, type StoreApi } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';
import type { ListState } from './lists/FavouriteList';

/** Guests have none. */
export const NO_FAVOURITES: ListState = { status: 'ready', favourites: [] };

/** What is shown; the first screen needs no more than this. */
export const favouriteStores: Readonly<Record<MarketType, StoreApi<ListState>>> = {
  spot: createStore(() => NO_FAVOURITES),
  future: createStore(() => NO_FAVOURITES),
};
