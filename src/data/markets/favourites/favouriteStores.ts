import { createStore, type StoreApi } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';
import type { FavouriteListState } from './lists/FavouriteList';

/** State for users who aren't signed in. */
export const NO_FAVOURITES: FavouriteListState = { status: 'ready', favourites: [] };

/** Displayed favourites. In a separate module to keep the script of the first page small. */
export const favouriteStores: Readonly<Record<MarketType, StoreApi<FavouriteListState>>> = {
  spot: createStore(() => NO_FAVOURITES),
  future: createStore(() => NO_FAVOURITES),
};
