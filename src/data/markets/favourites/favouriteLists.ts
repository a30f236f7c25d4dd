import { onlineManager } from '@tanstack/react-query';
import { MARKET_TYPES, type MarketType, onSymbolTable } from '@/data/markets';
import { SECOND } from '@/lib/dates';
import { integer, lenientDictionary } from '@/lib/read';
import { watchForeground } from '@/platform/appLifecycle';
import { storedChoice } from '@/platform/storage';
import { onSignedIn, type SignedInSession } from '@/session';
import { colourFilter, forgetUnusedFilter, NO_FILTER } from './colourFilter';
import { favouriteStores, NO_FAVOURITES } from './favouriteStores';
import type { Favourite } from './lists/changes';
import { FavouriteList } from './lists/FavouriteList';
import { futuresServer } from './lists/futuresServer';
import { spotServer } from './lists/spotServer';

const SERVERS = { spot: spotServer, future: futuresServer };

let lists: Readonly<Record<MarketType, FavouriteList>> | null = null;

/** The signed-in user's list; null for a guest. */
export const favouriteList = (market: MarketType): FavouriteList | null => lists?.[market] ?? null;

let noteStart = () => {};
/** The first screens are there before the lists are. */
const started = new Promise<void>((resolve) => {
  noteStart = resolve;
});

/** The same, for a user who taps before the app has got so far. */
export async function awaitFavouriteList(market: MarketType): Promise<FavouriteList | null> {
  await started;
  return favouriteList(market);
}

/** Answers whether the list has come. */
export const reloadFavourites = async (market: MarketType): Promise<boolean> =>
  (await lists?.[market].reload()) ?? true;

/** Colour groups by symbol, in the order of the list; each account has its own. */
const remember = (key: string) =>
  storedChoice<Readonly<Record<string, number>>>(
    key,
    lenientDictionary(integer),
    {},
    { of: 'user' },
  );

const remembered = {
  spot: remember('spot_optional_color_cache'),
  future: remember('futures_optional_color_cache'),
};

const rememberedFavourites = (market: MarketType): Favourite[] =>
  Object.entries(remembered[market].get()).map(([symbol, group]) => ({ market, symbol, group }));

const rememberFavourites = (market: MarketType, favourites: readonly Favourite[]) =>
  remembered[market].set(
    Object.fromEntries(favourites.map(({ symbol, group }) => [symbol, group])),
  );

const listOf = (market: MarketType, session: SignedInSession) =>
  new FavouriteList({
    market,
    server: SERVERS[market](session),
    remembered: rememberedFavourites(market),
    show(state) {
      // What is still on its way for one account must not reach the next.
      if (session.ended.aborted) return;
      forgetUnusedFilter(market, state.favourites);
      favouriteStores[market].setState(state);
      if (state.status === 'ready') rememberFavourites(market, state.favourites);
    },
  });

function reloadAll() {
  for (const market of MARKET_TYPES) void reloadFavourites(market);
}

const RETRY_MS = 5 * SECOND;
const LONGEST_RETRY_MS = 40 * SECOND;

/** Asks again for what has failed, after each failure half as often. Answers how to stop. */
function keepRetrying(): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const waitFor = (delay: number) => {
    timer = setTimeout(() => {
      const failed = MARKET_TYPES.filter(
        (market) => favouriteStores[market].getState().status === 'failed',
      );
      for (const market of failed) void reloadFavourites(market);
      waitFor(failed.length > 0 ? Math.min(delay * 2, LONGEST_RETRY_MS) : RETRY_MS);
    }, delay);
  };
  waitFor(RETRY_MS);
  return () => clearTimeout(timer);
}

/**
 * Loads the favourites at every sign-in, and again when the app or the exchange returns: another
 * device may have changed them.
 */
export function startFavourites() {
  onSignedIn((session) => {
    lists = { spot: listOf('spot', session), future: listOf('future', session) };
    const stops = [
      keepRetrying(),
      watchForeground((foreground) => foreground && reloadAll()),
      onlineManager.subscribe((isOnline) => isOnline && reloadAll()),
      // The exchange names contracts by number: one that is new to this device wasn't found before.
      onSymbolTable('future', ({ bySymbol }, before) => {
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
  noteStart();
}
