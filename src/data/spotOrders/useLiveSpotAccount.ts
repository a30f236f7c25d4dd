import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useLiveBalances } from '@/data/balances';
import { followOpenOrders } from './orders/openOrders';
import { reloadSpotAccount } from './reloadSpotAccount';

/** Several fills of one moment are one reason to ask. */
const PAUSE = 300;

/**
 * Keeps spot balances and order lists right while the page that calls this is shown: balances are
 * asked for regularly, and both at once when an order is placed, filled or cancelled.
 */
export function useLiveSpotAccount() {
  useLiveBalances('spot');
  const client = useQueryClient();
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = followOpenOrders(() => {
      timer ??= setTimeout(() => {
        timer = undefined;
        reloadSpotAccount(client);
      }, PAUSE);
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [client]);
}
