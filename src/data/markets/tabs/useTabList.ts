import { useQuery } from '@tanstack/react-query';
import {
  type MarketType,
  reloadSymbols,
  useFollowTickers,
  useMarketSort,
  useThrottledOrder,
} from '@/data/markets';
import { reloadFavourites } from '@/data/markets/favourites';
import { useIsSignedIn } from '@/session';
import { rankTabItems } from './rankTabItems';
import {
  defaultTabSort,
  isWatchlist,
  marketsOf,
  type TabListConfig,
  tabListKey,
} from './TabListConfig';
import {
  buildTabItems,
  favouriteItems,
  type TabItem,
  type TabItems,
  withOneMarket,
} from './tabItems';
import { tabSymbolsQuery } from './tabQueries';
import { type LoadableItems, useListedSymbols, useListFavourites } from './tabSources';

export interface TabListState {
  /** `guest`: the list shows favourites, and the user isn't signed in. */
  readonly status: LoadableItems['status'] | 'guest';
  readonly items: readonly TabItem[];
  /** Whether the items are recommendations for a user without favourites. */
  readonly isRecommended: boolean;
  /** Returns whether everything was loaded. */
  readonly reload: () => Promise<boolean>;
}

const symbolsOn = (market: MarketType, { pinned, others }: TabItems) =>
  [...pinned, ...others].filter((item) => item.market === market).map(({ symbol }) => symbol);

/** Returns the rows of a tab in display order. Rows read their prices themselves. */
export function useTabList(config: TabListConfig): TabListState {
  const isSignedIn = useIsSignedIn();
  const isFavouritesList = isWatchlist(config);
  const isGuest = isFavouritesList && !isSignedIn;
  const { data, isError, refetch } = useQuery({ ...tabSymbolsQuery(config), enabled: !isGuest });
  const list = withOneMarket(config, data);
  const traded = useListedSymbols(list, data);
  const favourites = useListFavourites(list);

  const ownItems = isFavouritesList ? favouriteItems(list, favourites.items, data) : [];
  const isRecommended =
    isFavouritesList && !isGuest && favourites.status === 'ready' && ownItems.length === 0;
  const showsFavourites = isFavouritesList && !isRecommended;
  const items: TabItems = showsFavourites
    ? { pinned: [], others: ownItems }
    : buildTabItems(list, data, traded);

  useFollowTickers('spot', symbolsOn('spot', items));
  useFollowTickers('future', symbolsOn('future', items));
  const sort = useMarketSort(tabListKey(list), defaultTabSort(list));
  // Favourites ignore the tab's rule and keep the user's own order.
  const rankingConfig = showsFavourites ? { ...list, ruleType: '' } : list;
  // Show nothing until all symbols are loaded: pinned ones alone would look like the complete list.
  const isComplete = showsFavourites || traded.status === 'ready';
  const ranked = useThrottledOrder(() =>
    isComplete ? rankTabItems(rankingConfig, items, sort) : [],
  );

  function status(): TabListState['status'] {
    if (isGuest) return 'guest';
    if (ranked.length > 0) return 'ready';
    const notReady = [isFavouritesList ? favourites : traded, traded].find(
      (source) => source.status !== 'ready',
    );
    if (notReady) return notReady.status;
    return data ? 'ready' : isError ? 'failed' : 'loading';
  }

  return {
    status: status(),
    items: ranked,
    isRecommended: isRecommended && ranked.length > 0,
    async reload() {
      const favourites = isFavouritesList ? marketsOf(list).map(reloadFavourites) : [];
      const symbols = traded.status === 'failed' ? marketsOf(list).map(reloadSymbols) : [];
      const [response, ...areLoaded] = await Promise.all([refetch(), ...favourites, ...symbols]);
      return response.isSuccess && areLoaded.every(Boolean);
    },
  };
}
