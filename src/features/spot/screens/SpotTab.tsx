import { useQueryClient } from '@tanstack/react-query';
import { useLayoutEffect, useRef } from 'react';
import { reloadSymbols, useSymbolTable } from '@/data/markets';
import { chooseSpotSymbol, useFailedSpotOrders, useLiveSpotAccount } from '@/data/spot';
import { reloadShown } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { tellIfUnlisted } from '@/views/markets';
import { AccountTabs } from '../account/AccountTabs';
import { beginOrder } from '../form/spotOrderForms';
import { SpotHeader } from '../header/SpotHeader';
import { OrderArea } from '../orderArea/OrderArea';

/** What a link asks for: a pair, and "BUY" or "SELL". Either may be empty. */
interface SpotRequest {
  readonly symbol: string;
  readonly side: string;
  /** The same request may come again. */
  readonly timestamp: number;
}

/** Turns to what a link asks for, once. */
function useRequest(request: SpotRequest | null) {
  const answered = useRef(0);
  useLayoutEffect(() => {
    if (!request || request.timestamp === answered.current) return;
    answered.current = request.timestamp;
    if (request.symbol) {
      chooseSpotSymbol(request.symbol);
      void tellIfUnlisted({ market: 'spot', symbol: request.symbol });
    }
    beginOrder(request.side);
  }, [request]);
}

/** Where pairs are bought and sold. */
export function SpotTab({ request }: { readonly request: SpotRequest | null }) {
  useRequest(request);
  const status = useSymbolTable('spot', (table) => table.status);
  return (
    <PageFrame padding="none" scroll={false}>
      <LoadState
        of={{ status, items: null, refresh: () => reloadSymbols('spot') }}
        loading={<PageSkeleton />}
      >
        {() => <Trading />}
      </LoadState>
    </PageFrame>
  );
}

function Trading() {
  useLiveSpotAccount();
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  const { retry: reloadOrders } = useFailedSpotOrders();
  const refresh = async () => {
    const [isLoaded] = await Promise.all([reloadShown(client), isSignedIn && reloadOrders()]);
    return isLoaded;
  };
  return (
    <>
      <SpotHeader />
      <PullToRefresh onRefresh={refresh}>
        <OrderArea />
        <AccountTabs />
      </PullToRefresh>
    </>
  );
}
