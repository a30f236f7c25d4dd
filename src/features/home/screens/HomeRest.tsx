import { useQueryClient } from '@tanstack/react-query';
import { type Ref, useImperativeHandle } from 'react';
import { MARKET_TYPES, renewMiniCharts } from '@/data/markets';
import { reloadFavourites } from '@/data/markets/favourites';
import { reloadShown } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { HomeMarkets } from '../markets/HomeMarkets';
import { HomeNotices } from '../notices/HomeNotices';

export interface QueriesHandle {
  /** Asks anew for all that the page shows; answers whether everything has come. */
  readonly reload: () => Promise<boolean>;
}

/** What stands below the first prices. */
export function HomeRest({ handle }: { readonly handle: Ref<QueriesHandle> }) {
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  useImperativeHandle(handle, () => ({
    async reload() {
      renewMiniCharts();
      const favourites = isSignedIn ? MARKET_TYPES.map(reloadFavourites) : [];
      const [isLoaded] = await Promise.all([reloadShown(client), ...favourites]);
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
