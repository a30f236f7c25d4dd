import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { afterLaunch } from '@/data/markets';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { CoinLaunch } from './CoinLaunch';

const hasOpened = ({ isLaunched, openTime }: CoinLaunch) => isLaunched || openTime <= serverNowMs();

/** By the exchange's clock, in the second in which it happens. */
export const useHasOpened = (launch: CoinLaunch): boolean =>
  useSyncExternalStore(onEverySecond, () => hasOpened(launch));

/** Calls soon after one of the coins has opened, while the view is shown. */
export function useAfterLaunch(launches: readonly CoinLaunch[], reload: () => unknown) {
  const onLaunch = useEffectEvent(reload);
  useEffect(
    () =>
      afterLaunch(
        () => launches,
        () => onLaunch(),
      ),
    [launches],
  );
}
