import { onlineManager } from '@tanstack/react-query';
import { MARKET_TYPES, type MarketType, watchSymbolTable } from '@/data/markets';
import { SECOND } from '@/lib/dates';
import { integer, lenientDictionary } from '@/lib/read';
import { watchForeground } from '@/platform/appLifecycle';
import { storedSetting } from '@/platform/storage';
import { onSignedIn, type SignedInSession } from '@/session';
import { colourFilter, NO_FILTER, resetUnusedFilter } from './colourFilter';
import { favouriteStores, NO_FAVOURITES } from './favouriteStores';
import { FavouriteList } from './lists/FavouriteList';
import type { Favourite } from './lists/favouriteChange';
import { futuresFavouritesApi } from './lists/futuresFavouritesApi';
import { spotFavouritesApi } from './lists/spotFavouritesApi';

const FAVOURITES_APIS = { spot: spotFavouritesApi, future: futuresFavouritesApi };

let lists: Readonly<Record<MarketType, FavouriteList>> | null = null;

/** Returns the signed-in user's list. Null if the user isn't signed in. */
export const favouriteList = (market: MarketType): FavouriteList | null => lists?.[market] ?? null;

let resolveStarted = () => {};
/** Resolves when `startFavourites` has run. The first page is displayed before that. */
const started = new Promise<void>((resolve) => {
  resolveStarted = resolve;
});

/** Like `favouriteList`, but waits for `startFavourites`, for users who tap a star early. */
export async function awaitFavouriteList(market: MarketType): Promise<FavouriteList | null> {
  await started;
  return favouriteList(market);
}

/** Returns false if the list couldn't be loaded. */
export const reloadFavourites = async (market: MarketType): Promise<boolean> =>
  (await lists?.[market].reload()) ?? true;

/** Cached colour groups of the current user by symbol, in the order of the list. */
const favouritesCache = (key: string) =>
  storedSetting<Readonly<Record<string, number>>>(
    key,
    lenientDictionary(integer),
    {},
    { of: 'user' },
  );

const caches = {
  spot: favouritesCache('spot_optional_color_cache'),
  future: favouritesCache('futures_optional_color_cache'),
};

const readCachedFavourites = (market: MarketType): Favourite[] =>
  Object.entries(caches[market].get()).map(([symbol, group]) => ({ market, symbol, group }));

const cacheFavourites = (market: MarketType, favourites: readonly Favourite[]) =>
  caches[market].set(Object.fromEntries(favourites.map(({ symbol, group }) => [symbol, group])));

const createFavouriteList = (market: MarketType, session: SignedInSession) =>
  new FavouriteList({
    market,
    api: FAVOURITES_APIS[market](session),
    cached: readCachedFavourites(market),
    show(state) {
      // Responses for one account may arrive after another user has signed in.
      if (session.ended.aborted) return;
      resetUnusedFilter(market, state.favourites);
      favouriteStores[market].setState(state);
      if (state.status === 'ready') cacheFavourites(market, state.favourites);
    },
  });

function reloadAll() {
  for (const market of MARKET_TYPES) void reloadFavourites(market);
}

const RETRY_DELAY_MS = 5 * SECOND;
const MAX_RETRY_DELAY_MS = 40 * SECOND;

/**
 * Reloads lists that failed to load. The pause doubles with each failure, up to
 * `MAX_RETRY_DELAY_MS`. Returns the function that stops retrying.
 */
function retryFailedLists(): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const scheduleRetry = (delay: number) => {
    timer = setTimeout(() => {
      const failed = MARKET_TYPES.filter(
        (market) => favouriteStores[market].getState().status === 'failed',
      );
      for (const market of failed) void reloadFavourites(market);
      scheduleRetry(failed.length > 0 ? Math.min(delay * 2, MAX_RETRY_DELAY_MS) : RETRY_DELAY_MS);
    }, delay);
  };
  scheduleRetry(RETRY_DELAY_MS);
  return () => clearTimeout(timer);
}

/**
 * Loads the favourites at every sign-in. Reloads them when the app returns to the foreground or the
 * exchange can be reached again, as another device may have changed them.
 */
export function startFavourites() {
  onSignedIn((session) => {
    lists = {
      spot: createFavouriteList('spot', session),
      future: createFavouriteList('future', session),
    };
    const stops = [
      retryFailedLists(),
      // Also starts the first load, because `watchForeground` reports the current state
      // immediately.
      watchForeground((isForeground) => isForeground && reloadAll()),
      onlineManager.subscribe((isOnline) => isOnline && reloadAll()),
      // The exchange sends favourite contracts by ID, and contracts that this device hasn't loaded
      // yet are left out. Reload the favourites when new contracts are loaded.
      watchSymbolTable('future', ({ bySymbol }, before) => {
        const isNew = (symbol: string) => !before.bySymbol.has(symbol);
        if ([...bySymbol.keys()].some(isNew)) void reloadFavourites('future');
      }),
    ];
    return () => {
      for (const stop of stops) stop();
      lists = null;
      colourFilter.setState(NO_FILTER);
      for (const market of MARKET_TYPES) favouriteStores[market].setState(NO_FAVOURITES);
    };
  });
  resolveStarted();
}
