import { useQuery } from '@tanstack/react-query';
import {
  type MarketType,
  reloadSymbols,
  useFollowedTickers,
  useMarketSort,
  usePacedOrder,
} from '@/data/markets';
import { reloadFavourites } from '@/data/markets/favourites';
import { useIsSignedIn } from '@/session';
import { tabSymbolsQuery } from './queries';
import { rankTabItems } from './rankTabItems';
import { isWatchlist, marketsOf, type TabList, tabListKey, usualSort } from './TabList';
import {
  favouriteItems,
  splitTabSymbols,
  type TabItem,
  type TabItems,
  withOneMarket,
} from './tabItems';
import { type Source, useListFavourites, useTraded } from './tabSources';

export interface TabListState {
  /** "guest" stands where only a signed-in user has anything to see. */
  readonly status: Source['status'] | 'guest';
  readonly items: readonly TabItem[];
  /** A user without favourites is shown symbols to begin with. */
  readonly isRecommended: boolean;
  /** Answers whether all of it has come. */
  readonly reload: () => Promise<boolean>;
}

const symbolsOn = (market: MarketType, { pinned, others }: TabItems) =>
  [...pinned, ...others].filter((item) => item.market === market).map(({ symbol }) => symbol);

/** The rows of a tab in the order in which to show them; rows read their prices themselves. */
export function useTabList(asked: TabList): TabListState {
  const isSignedIn = useIsSignedIn();
  const isOwn = isWatchlist(asked);
  const isGuest = isOwn && !isSignedIn;
  const { data, isError, refetch } = useQuery({ ...tabSymbolsQuery(asked), enabled: !isGuest });
  const list = withOneMarket(asked, data);
  const traded = useTraded(list, data);
  const favourites = useListFavourites(list);

  const own = isOwn ? favouriteItems(list, favourites.items, data) : [];
  const isRecommended = isOwn && !isGuest && favourites.status === 'ready' && own.length === 0;
  const showsOwn = isOwn && !isRecommended;
  const items: TabItems = showsOwn
    ? { pinned: [], others: own }
    : splitTabSymbols(list, data, traded);

  useFollowedTickers('spot', symbolsOn('spot', items));
  useFollowedTickers('future', symbolsOn('future', items));
  const sort = useMarketSort(tabListKey(list), usualSort(list));
  // The user's own stand in their own order.
  const order = showsOwn ? { ...list, ruleType: '' } : list;
  // The pinned ones alone would look like all there is.
  const isWhole = showsOwn || traded.status === 'ready';
  const ranked = usePacedOrder(() => (isWhole ? rankTabItems(order, items, sort) : []));

  function status(): TabListState['status'] {
    if (isGuest) return 'guest';
    if (ranked.length > 0) return 'ready';
    const unready = [isOwn ? favourites : traded, traded].find((one) => one.status !== 'ready');
    if (unready) return unready.status;
    return data ? 'ready' : isError ? 'failed' : 'loading';
  }

  return {
    status: status(),
    items: ranked,
    isRecommended: isRecommended && ranked.length > 0,
    async reload() {
      const own = isOwn ? marketsOf(list).map(reloadFavourites) : [];
      const symbols = traded.status === 'failed' ? marketsOf(list).map(reloadSymbols) : [];
      const [answer, ...areLoaded] = await Promise.all([refetch(), ...own, ...symbols]);
      return answer.isSuccess && areLoaded.every(Boolean);
    },
  };
}
