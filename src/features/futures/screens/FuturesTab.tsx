/*
 * Hosts trading and copy trading on one tab page and reacts to links that ask for a contract or a
 * side. Both parts stay mounted once they have been opened, and `Activity` decides which is
 * visible, so that switching loses neither scroll nor form state held in them. A link brings
 * trading to the front before it changes the contract or the form. Without a contract, the page
 * shows a skeleton or a retry button, depending on the symbol table.
 */
import { useQueryClient } from '@tanstack/react-query';
import { Activity, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  type Contract,
  positionList,
  selectFuturesSymbol,
  useLiveFuturesAccount,
  useTradedContract,
} from '@/data/futures/account';
import { reloadFuturesOrders, useLiveFuturesOrders } from '@/data/futures/orders';
import { reloadSymbols, useSymbolTable } from '@/data/markets';
import { reloadVisibleData } from '@/net/http';
import { useHasFuturesAccount } from '@/session';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { CopyTradingSection } from '@/views/copying';
import { useConnectionProblem, warnIfUnlisted } from '@/views/markets';
import { AccountTabs } from '../account/AccountTabs';
import { useSettingsFailureToast } from '../account/useSettingsFailureToast';
import { switchToOpening } from '../form/formStore';
import { FuturesHeader } from '../header/FuturesHeader';
import { FuturesSections } from '../header/FuturesSections';
import { OrderArea } from '../orderArea/OrderArea';

/** Request from a link: a contract, and "BUY" or "SELL". Either can be an empty string. */
interface FuturesRequest {
  readonly symbol: string;
  readonly side: string;
  /** Distinguishes two identical requests. */
  readonly timestamp: number;
}

/**
 * Selects the contract that a link names. If the link also names a side, the form switches from
 * closing to opening positions. Handles each request only once.
 */
function useLinkRequest(request: FuturesRequest | null, onRequest: () => void) {
  // Keeps the last handled timestamp across renders. It starts at 0, so a request must carry a
  // different timestamp to be handled.
  const handledTimestamp = useRef(0);
  // The callback is new on every render. As an effect event it can be called in its latest form
  // without being a dependency, which would run the effect after each render.
  const showTrading = useEffectEvent(onRequest);
  useLayoutEffect(() => {
    if (!request || request.timestamp === handledTimestamp.current) return;
    // Recorded before anything else happens, so that a repeated run of the effect with the same
    // request, as in React's strict mode, does not select the contract a second time.
    handledTimestamp.current = request.timestamp;
    const { symbol, side } = request;
    showTrading();
    if (symbol) selectFuturesSymbol(symbol);
    if (side) switchToOpening();
    void warnIfUnlisted({ market: 'future', symbol }, 'trade_contractNotListed');
  }, [request]);
}

/** Tab page for futures, with trading and copy trading. */
export function FuturesTab({ request }: { readonly request: FuturesRequest | null }) {
  // Null until copy trading is opened for the first time. After that it stays mounted, to keep its
  // state.
  const [isCopying, setCopying] = useState<boolean | null>(null);
  // Leaves null untouched, because false would mount copy trading for a user who has never opened
  // it.
  const showTrading = () => setCopying((current) => (current === null ? null : false));
  useLinkRequest(request, showTrading);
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

/**
 * Calls the live hooks here and not in the tab page. `Activity` cleans up effects of a hidden
 * subtree and sets them up again when it is shown, so effects of these hooks pause while copy
 * trading is in front.
 */
function Trading({ contract }: { readonly contract: Contract }) {
  useLiveFuturesAccount();
  useLiveFuturesOrders();
  const hasConnectionNotice = useConnectionProblem('future') !== null;
  useSettingsFailureToast(contract, hasConnectionNotice);
  const client = useQueryClient();
  const hasAccount = useHasFuturesAccount();
  const refresh = async () => {
    // The two lists belong to an account, so they are left out for users who have none.
    const lists = hasAccount ? [positionList.reload(), reloadFuturesOrders()] : [];
    // Everything is reloaded in parallel and the pull gesture waits for all of it. Just the first
    // result is returned, so `reloadVisibleData` has to stay first in the array. If one of the
    // reloads rejects, the whole refresh rejects.
    const [isLoaded] = await Promise.all([reloadVisibleData(client), ...lists]);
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
