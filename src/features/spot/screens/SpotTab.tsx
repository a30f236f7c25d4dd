import { useQueryClient } from '@tanstack/react-query';
import { useLayoutEffect, useRef } from 'react';
import { reloadSymbols, useSymbolTable } from '@/data/markets';
import { selectSpotSymbol, useLiveSpotAccount, useSpotOrdersRetry } from '@/data/spot';
import { reloadVisibleData } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { warnIfUnlisted } from '@/views/markets';
import { AccountTabs } from '../account/AccountTabs';
import { resetSpotForms } from '../form/spotOrderForms';
import { SpotHeader } from '../header/SpotHeader';
import { OrderArea } from '../orderArea/OrderArea';

/** Pair and side ("BUY" or "SELL") from a link. Either can be empty. */
interface SpotRequest {
  readonly symbol: string;
  readonly side: string;
  /** Distinguishes a link that is opened again from a re-render. */
  readonly timestamp: number;
}

/** Selects the pair and side from a link, once each time it is opened. */
function useLinkRequest(request: SpotRequest | null) {
  const handledTimestamp = useRef(0);
  useLayoutEffect(() => {
    if (!request || request.timestamp === handledTimestamp.current) return;
    handledTimestamp.current = request.timestamp;
    if (request.symbol) {
      selectSpotSymbol(request.symbol);
      void warnIfUnlisted({ market: 'spot', symbol: request.symbol });
    }
    resetSpotForms(request.side);
  }, [request]);
}

export function SpotTab({ request }: { readonly request: SpotRequest | null }) {
  useLinkRequest(request);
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
  const { retry: reloadOrders } = useSpotOrdersRetry();
  const refresh = async () => {
    const [isLoaded] = await Promise.all([reloadVisibleData(client), isSignedIn && reloadOrders()]);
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
