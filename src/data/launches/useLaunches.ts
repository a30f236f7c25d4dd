import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { CoinLaunch } from './CoinLaunch';

const hasOpened = ({ isLaunched, openTime }: CoinLaunch) => isLaunched || openTime <= serverNowMs();

/** By the exchange's clock, in the second in which it happens. */
export const useHasOpened = (launch: CoinLaunch): boolean =>
  useSyncExternalStore(onEverySecond, () => hasOpened(launch));

/** After a launch the exchange takes a moment to put its lists in order. */
const LAUNCH_DELAY = 500;

/** Calls soon after one of the coins has opened, while the view is shown. */
export function useAfterLaunch(launches: readonly CoinLaunch[], reload: () => unknown) {
  const onLaunch = useEffectEvent(reload);
  useEffect(() => {
    let last = serverNowMs();
    return onEverySecond(() => {
      const now = serverNowMs();
      const isLaunch = launches.some(({ openTime }) => openTime > last && openTime <= now);
      if (isLaunch) setTimeout(() => onLaunch(), LAUNCH_DELAY);
      last = now;
    });
  }, [launches]);
}
