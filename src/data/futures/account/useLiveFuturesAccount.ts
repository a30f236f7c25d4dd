import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { balanceQueries, useLiveBalances } from '@/data/assets/accounts';
import { usePolledLists } from '@/data/live';
import { futuresPrivateStream } from '@/net/streams';
import { hasFuturesAccount, useSession } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { positionList } from './positions';
import { followSettings } from './settingEvents';
import { reloadConfigs } from './settingsQueries';

/** Guests and users without a futures account have nothing to follow. */
export const useHasFuturesAccount = (): boolean => useSession(hasFuturesAccount);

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
    const { queryKey } = balanceQueries.futures;
    const stops = [
      followSettings(client),
      positionList.follow(() => void client.invalidateQueries({ queryKey })),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [isOpen, client]);

  const isStreamThere = useStore(futuresPrivateStream.connected);
  usePolledLists(futuresPrivateStream, [positionList], { seconds: 1, paused: !isOpen });
  useIntervalTask(1, () => void reloadConfigs(client), { paused: isStreamThere || !isOpen });
}
