import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { balanceQueries, useLiveBalances } from '@/data/assets/accounts';
import { afterMessages, usePolledLists } from '@/data/live';
import { futuresPrivateStream } from '@/net/streams';
import { useHasFuturesAccount } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { positionList } from './positions';
import { followSettings } from './settingEvents';
import { reloadConfigs } from './settingsQueries';

/** For when a message tells of what moves the balance, and what the account is worth. */
export const reloadFuturesBalance = afterMessages((client: QueryClient) =>
  Promise.all(
    [balanceQueries.futures, balanceQueries.total].map(({ queryKey }) =>
      client.invalidateQueries({ queryKey }),
    ),
  ),
);

const holdings = () =>
  positionList
    .get()
    ?.map(({ id, positionVolume, openAmount }) => `${id} ${positionVolume} ${openAmount}`)
    .join();

/** Liquidation prices move all the time, and balances not for that. */
function followHoldings(onChange: () => void): () => void {
  let known = holdings();
  return positionList.follow(() => {
    const present = holdings();
    if (present === known) return;
    known = present;
    onChange();
  });
}

/**
 * Keeps futures balances, positions and settings right while the page that calls this is shown.
 * Open orders are kept by `useLiveFuturesOrders`.
 */
export function useLiveFuturesAccount() {
  const client = useQueryClient();
  const isOpen = useHasFuturesAccount();
  useLiveBalances('futures');
  useEffect(() => {
    if (!isOpen) return;
    const stops = [
      followSettings(client),
      followHoldings(() => void reloadFuturesBalance(client)),
      // What another device has changed until now, nobody tells any more.
      futuresPrivateStream.connected.subscribe((isThere) => {
        if (isThere) void reloadConfigs(client, { late: true });
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [isOpen, client]);

  const isStreamThere = useStore(futuresPrivateStream.connected);
  usePolledLists(futuresPrivateStream, [positionList], { seconds: 1, paused: !isOpen });
  useIntervalTask(1, () => void reloadConfigs(client), { paused: isStreamThere || !isOpen });
}
