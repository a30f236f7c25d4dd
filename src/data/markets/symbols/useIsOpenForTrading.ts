import { useSyncExternalStore } from 'react';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { MarketType } from '../MarketType';
import { useSymbol } from './useSymbol';

/** By the exchange's clock; an unknown symbol counts as open. */
export function useIsOpenForTrading(market: MarketType, symbol: string): boolean {
  const openTime = useSymbol(market, symbol)?.openTime ?? 0;
  return useSyncExternalStore(onEverySecond, () => openTime <= serverNowMs());
}
