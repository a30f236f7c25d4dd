import { useStore } from 'zustand';
import { type MarketType, silenceOf } from '@/data/markets';
import { useExchangeState } from '@/net/domains';
import { useIsOnline } from '@/net/networkMonitor';

/** Whether prices are old, although the exchange itself may be reached. */
function useStandStill(market: MarketType | undefined): boolean {
  const spot = useStore(silenceOf('spot'));
  const future = useStore(silenceOf('future'));
  return market ? { spot, future }[market] : spot || future;
}

/** What the notice says of the connection; null while all is live. */
export function useTrouble(market: MarketType | undefined) {
  const isOnline = useIsOnline();
  const exchange = useExchangeState();
  const standStill = useStandStill(market);
  if (!isOnline || exchange === 'unreachable') return 'market_offline';
  if (exchange === 'closed') return 'market_maintenance';
  return standStill ? 'market_standStill' : null;
}
