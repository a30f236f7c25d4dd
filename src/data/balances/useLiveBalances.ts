import { useQueryClient } from '@tanstack/react-query';
import { useIsSignedIn } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { type BalancePart, balanceKey } from './balanceQueries';

const SECONDS = 3;
/** What has just been asked for after an order or a transfer needn't be asked for again. */
const FRESH = 1000;

/**
 * Keeps balances up to date while the view that calls this is shown: `useLiveBalances('spot')`.
 * Called once by a page; the views in it read with the other hooks.
 */
export function useLiveBalances(...parts: readonly BalancePart[]) {
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  const reload = () => {
    for (const part of parts) {
      const queryKey = balanceKey(part);
      const { dataUpdatedAt = 0 } = client.getQueryState(queryKey) ?? {};
      if (Date.now() - dataUpdatedAt < FRESH) continue;
      void client.refetchQueries({ queryKey, type: 'active' }, { cancelRefetch: false });
    }
  };
  useIntervalTask(SECONDS, reload, { paused: !isSignedIn });
}
