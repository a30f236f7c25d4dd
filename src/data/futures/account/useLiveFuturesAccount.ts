import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { balanceQueries, useLiveBalances } from '@/data/assets/accounts';
import { coalesceReloads, usePolledLists } from '@/data/live';
import { futuresPrivateStream } from '@/net/streams';
import { useHasFuturesAccount } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { positionList } from './positions';
import { followSettings } from './settingEvents';
import { reloadConfigs } from './settingsQueries';

/**
 * Reloads the futures balance and the total value of all accounts, after a stream message about
 * something that changes them.
 */
export const reloadFuturesBalance = coalesceReloads((client: QueryClient) =>
  Promise.all(
    [balanceQueries.futures, balanceQueries.total].map(({ queryKey }) =>
      client.invalidateQueries({ queryKey }),
    ),
  ),
);

const positionSizes = () =>
  positionList
    .get()
    ?.map(({ id, positionVolume, openAmount }) => `${id} ${positionVolume} ${openAmount}`)
    .join();

/**
 * Calls `onChange` when the size or the margin of a position changes. Liquidation prices change all
 * the time, but don't affect the balance.
 */
function followPositionSizes(onChange: () => void): () => void {
  let previous = positionSizes();
  return positionList.follow(() => {
    const current = positionSizes();
    if (current === previous) return;
    previous = current;
    onChange();
  });
}

/** Interval for requests while the stream is disconnected. */
const POLL_SECONDS = 1;

/**
 * Keeps futures balances, positions and settings up to date while the calling page is displayed.
 * `useLiveFuturesOrders` does the same for open orders.
 */
export function useLiveFuturesAccount() {
  const client = useQueryClient();
  const hasAccount = useHasFuturesAccount();
  useLiveBalances('futures');
  useEffect(() => {
    if (!hasAccount) return;
    const stops = [
      followSettings(client),
      followPositionSizes(() => void reloadFuturesBalance(client)),
      // The stream doesn't repeat changes that other devices made while it was disconnected.
      futuresPrivateStream.connected.subscribe((isConnected) => {
        if (isConnected) void reloadConfigs(client, { discardPending: true });
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [hasAccount, client]);

  const isConnected = useStore(futuresPrivateStream.connected);
  usePolledLists(futuresPrivateStream, [positionList], {
    seconds: POLL_SECONDS,
    paused: !hasAccount,
  });
  useIntervalTask(POLL_SECONDS, () => void reloadConfigs(client), {
    paused: isConnected || !hasAccount,
  });
}
