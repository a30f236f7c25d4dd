import { useSyncExternalStore } from 'react';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { MarketType } from '../MarketType';
import { useSymbol } from './useSymbol';

/** Counted by the exchange's clock; 0 once trading has begun, and for an unknown symbol. */
const secondsUntil = (time: number) => Math.max(0, Math.ceil((time - serverNowMs()) / 1000));

/** For a countdown: it is drawn again every second. */
export function useSecondsToOpen(market: MarketType, symbol: string): number {
  const openTime = useSymbol(market, symbol)?.openTime ?? 0;
  return useSyncExternalStore(onEverySecond, () => secondsUntil(openTime));
}

/** For the page around it: it is drawn again only at the opening. */
export function useIsOpenForTrading(market: MarketType, symbol: string): boolean {
  const openTime = useSymbol(market, symbol)?.openTime ?? 0;
  return useSyncExternalStore(onEverySecond, () => secondsUntil(openTime) === 0);
}
