import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { watchLaunches } from '@/data/markets';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { PromotedCoin } from './PromotedCoin';

const hasOpened = ({ isLaunched, openTime }: PromotedCoin) =>
  isLaunched || openTime <= serverNowMs();

/**
 * Returns whether trading has started. Uses the exchange's clock, and updates in the second of the
 * launch.
 */
export const useHasOpened = (launch: PromotedCoin): boolean =>
  useSyncExternalStore(onEverySecond, () => hasOpened(launch));

/**
 * Calls `reload` shortly after one of the coins opens for trading, while the component is mounted.
 */
export function useAfterLaunch(launches: readonly PromotedCoin[], reload: () => unknown) {
  const onLaunch = useEffectEvent(reload);
  useEffect(
    () =>
      watchLaunches(
        () => launches,
        () => onLaunch(),
      ),
    [launches],
  );
}
