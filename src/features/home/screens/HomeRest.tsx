import { useQueryClient } from '@tanstack/react-query';
import { type Ref, useImperativeHandle } from 'react';
import { HomeMarkets } from '../markets/HomeMarkets';
import { HomeNotices } from '../notices/HomeNotices';

export interface QueriesHandle {
  /** Asks anew for all that the page shows; answers whether everything has come. */
  readonly reload: () => Promise<boolean>;
}

/** What stands below the first prices. */
export function HomeRest({ handle }: { readonly handle: Ref<QueriesHandle> }) {
  const client = useQueryClient();
  useImperativeHandle(handle, () => ({
    async reload() {
      // Pages and tabs that are out of sight have none that are active.
      await client.refetchQueries({ type: 'active' });
      const shown = client.getQueryCache().findAll({ type: 'active' });
      return shown.every(({ state }) => state.status !== 'error');
    },
  }));
  return (
    <>
      <HomeMarkets />
      <HomeNotices />
    </>
  );
}
