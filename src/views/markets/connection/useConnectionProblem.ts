import { useStore } from 'zustand';
import { type MarketType, outageStoreOf } from '@/data/markets';
import { useExchangeState } from '@/net/domains';
import { useIsOnline } from '@/net/networkMonitor';

/**
 * Returns whether prices have stopped arriving, although the exchange itself may be reachable.
 * Without `market`, checks both markets.
 */
function useHasOutage(market: MarketType | undefined): boolean {
  const spot = useStore(outageStoreOf('spot'));
  const future = useStore(outageStoreOf('future'));
  return market ? { spot, future }[market] : spot || future;
}

/** Returns the text key of the connection problem to show, or null if prices are live. */
export function useConnectionProblem(market: MarketType | undefined) {
  const isOnline = useIsOnline();
  const exchange = useExchangeState();
  const hasOutage = useHasOutage(market);
  if (!isOnline || exchange === 'unreachable') return 'market_offline';
  if (exchange === 'closed') return 'market_maintenance';
  return hasOutage ? 'market_standStill' : null;
}
