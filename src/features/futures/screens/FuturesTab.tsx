import { useQueryClient } from '@tanstack/react-query';
import { Activity, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  type Contract,
  chooseFuturesSymbol,
  positionList,
  useLiveFuturesAccount,
  useTradedContract,
} from '@/data/futures/account';
import { reloadFuturesOrders, useLiveFuturesOrders } from '@/data/futures/orders';
import { reloadSymbols, useSymbolTable } from '@/data/markets';
import { reloadShown } from '@/net/http';
import { useHasFuturesAccount } from '@/session';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { CopyTradingSection } from '@/views/copying';
import { tellIfUnlisted, useTrouble } from '@/views/markets';
import { AccountTabs } from '../account/AccountTabs';
import { useToldFailure } from '../account/useToldFailure';
import { beginOpening } from '../form/formStore';
import { FuturesHeader } from '../header/FuturesHeader';
import { FuturesSections } from '../header/FuturesSections';
import { OrderArea } from '../orderArea/OrderArea';

/** What a link asks for: a contract, and "BUY" or "SELL". Either may be empty. */
interface FuturesRequest {
  readonly symbol: string;
  readonly side: string;
  /** The same request may come again. */
  readonly timestamp: number;
}

/** Turns to what a link asks for, once. */
function useRequest(request: FuturesRequest | null, onRequest: () => void) {
  const answered = useRef(0);
  const showTrading = useEffectEvent(onRequest);
  useLayoutEffect(() => {
    if (!request || request.timestamp === answered.current) return;
    answered.current = request.timestamp;
    const { symbol, side } = request;
    showTrading();
    if (symbol) chooseFuturesSymbol(symbol);
    if (side) beginOpening();
    void tellIfUnlisted({ market: 'future', symbol }, 'trade_contractNotListed');
  }, [request]);
}

/** Where contracts are traded, by the user or in his name. */
export function FuturesTab({ request }: { readonly request: FuturesRequest | null }) {
  // Null until copy trading has been seen: it is made then, and stays as it was left.
  const [isCopying, setCopying] = useState<boolean | null>(null);
  const showTrading = () => setCopying((now) => now && false);
  useRequest(request, showTrading);
  const contract = useTradedContract();
  const status = useSymbolTable('future', (table) => table.status);
  return (
    <PageFrame padding="none" scroll={false}>
      {contract && (
        <>
          <div className="pt-1">
            <FuturesSections
              quote={contract.quote}
              isCopying={isCopying === true}
              onTrading={showTrading}
              onCopying={() => setCopying(true)}
            />
          </div>
          <Activity mode={isCopying ? 'hidden' : 'visible'}>
            <Trading contract={contract} />
          </Activity>
          {isCopying !== null && (
            <Activity mode={isCopying ? 'visible' : 'hidden'}>
              <CopyTradingSection />
            </Activity>
          )}
        </>
      )}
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
  useToldFailure(contract, useTrouble('future') !== null);
  const client = useQueryClient();
  const hasAccount = useHasFuturesAccount();
  const refresh = async () => {
    const lists = hasAccount ? [positionList.reload(), reloadFuturesOrders()] : [];
    const [isLoaded] = await Promise.all([reloadShown(client), ...lists]);
    return isLoaded;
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
