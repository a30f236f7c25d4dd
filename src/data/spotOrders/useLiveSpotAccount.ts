import { useEffect, useEffectEvent } from 'react';
import { useLiveBalances, useReloadBalances } from '@/data/balances';
import { followOpenOrders } from './orders/openOrders';

/** Several fills of one moment are one reason to ask. */
const PAUSE = 300;

/**
 * Keeps the spot balances right while the page that calls this is shown: asked for regularly, and at
 * once when an order is placed, filled or cancelled.
 */
export function useLiveSpotAccount() {
  useLiveBalances('spot');
  const reloadBalances = useReloadBalances();
  const reload = useEffectEvent(() => void reloadBalances('spot'));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = followOpenOrders(() => {
      timer ??= setTimeout(() => {
        timer = undefined;
        reload();
      }, PAUSE);
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, []);
}
