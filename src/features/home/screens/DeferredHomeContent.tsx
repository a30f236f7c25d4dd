import { useQueryClient } from '@tanstack/react-query';
import { type Ref, useImperativeHandle } from 'react';
import { MARKET_TYPES, reloadMiniCharts } from '@/data/markets';
import { reloadFavourites } from '@/data/markets/favourites';
import { reloadVisibleData } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { HomeMarkets } from '../markets/HomeMarkets';
import { HomeNotices } from '../notices/HomeNotices';

export interface QueriesHandle {
  /** Reloads all queries of the page. Returns whether all of them succeeded. */
  readonly reload: () => Promise<boolean>;
}

/** The part of the home page below the first prices. Loaded after them. */
export function DeferredHomeContent({ handle }: { readonly handle: Ref<QueriesHandle> }) {
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  useImperativeHandle(handle, () => ({
    async reload() {
      reloadMiniCharts();
      const favourites = isSignedIn ? MARKET_TYPES.map(reloadFavourites) : [];
      const [isLoaded] = await Promise.all([reloadVisibleData(client), ...favourites]);
      return isLoaded;
    },
  }));
  return (
    <>
      <HomeMarkets />
      <HomeNotices />
    </>
  );
}
