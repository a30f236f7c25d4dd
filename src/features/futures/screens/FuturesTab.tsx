import { useQueryClient } from '@tanstack/react-query';
import { useLayoutEffect, useRef } from 'react';
import { useReloadBalances } from '@/data/assets/accounts';
import {
  type Contract,
  chooseFuturesSymbol,
  futuresQueries,
  reloadConfigs,
  useLiveFuturesAccount,
  useTradedContract,
} from '@/data/futures/account';
import { useLiveFuturesOrders } from '@/data/futures/orders';
import { reloadSymbols, useSymbolTable } from '@/data/markets';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { tellIfUnlisted } from '@/views/markets';
import { AccountTabs } from '../account/AccountTabs';
import { useToldFailure } from '../account/useToldFailure';
import { FuturesHeader } from '../header/FuturesHeader';
import { OrderArea } from '../orderArea/OrderArea';

/** What a link asks for; empty where it names no contract. */
interface FuturesRequest {
  readonly symbol: string;
  /** The same request may come again. */
  readonly timestamp: number;
}

/** Turns to what a link asks for, once. */
function useRequest(request: FuturesRequest | null) {
  const answered = useRef(0);
  useLayoutEffect(() => {
    if (!request || request.timestamp === answered.current) return;
    answered.current = request.timestamp;
    const { symbol } = request;
    if (symbol) chooseFuturesSymbol(symbol);
    void tellIfUnlisted({ market: 'future', symbol }, 'trade_contractNotListed');
  }, [request]);
}

/** Where contracts are traded. */
export function FuturesTab({ request }: { readonly request: FuturesRequest | null }) {
  useRequest(request);
  const contract = useTradedContract();
  const status = useSymbolTable('future', (table) => table.status);
  return (
    <PageFrame padding="none" scroll={false}>
      {contract && <Trading contract={contract} />}
      {!contract && status === 'loading' && <PageSkeleton />}
      {!contract && status !== 'loading' && (
        <FailedState onRetry={() => reloadSymbols('future')} className="py-20" />
      )}
    </PageFrame>
  );
}

function Trading({ contract }: { readonly contract: Contract }) {
  useLiveFuturesAccount();
  useLiveFuturesOrders();
  useToldFailure(contract);
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  // Prices, orders and positions come by themselves.
  const refresh = async () => {
    await Promise.all([reloadConfigs(client), reloadBalances('futures')]);
    return client.getQueryState(futuresQueries.config(contract).queryKey)?.status !== 'error';
  };
  return (
    <>
      <FuturesHeader contract={contract} />
      <PullToRefresh onRefresh={refresh}>
        <OrderArea contract={contract} />
        <AccountTabs contract={contract} />
      </PullToRefresh>
    </>
  );
}
