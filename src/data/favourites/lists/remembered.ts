import type { MarketType } from '@/data/markets';
import { dictionary, integer } from '@/lib/read';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import type { Favourite } from './Favourite';

/** Colour groups by symbol, in the order of the list; each account has its own. */
const STORED = { spot: 'spot_optional_color_cache', future: 'futures_optional_color_cache' };

export const rememberedFavourites = (market: MarketType): Favourite[] =>
  Object.entries(readStoredJson(STORED[market], dictionary(integer), {})).map(
    ([symbol, group]) => ({ market, symbol, group }),
  );

export const rememberFavourites = (market: MarketType, favourites: readonly Favourite[]) =>
  writeStoredJson(
    STORED[market],
    Object.fromEntries(favourites.map(({ symbol, group }) => [symbol, group])),
  );
