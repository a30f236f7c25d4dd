import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { EARN_QUERY_KEY } from './queries';

const RELOAD_SECONDS = 5;
const LIVE_QUERIES = ['products', 'product', 'positions', 'position', 'autoSubscription'];

/**
 * Keeps earn data up to date while the calling page is visible: products open and close, and
 * interest is paid.
 */
export function useLiveEarn() {
  const client = useQueryClient();
  const reload = () => {
    for (const part of LIVE_QUERIES) {
      const queryKey = [EARN_QUERY_KEY, part];
      void client.refetchQueries(
        { queryKey, type: 'active', predicate: ({ state }) => state.data !== undefined },
        { cancelRefetch: false },
      );
    }
  };
  useIntervalTask(RELOAD_SECONDS, reload, { waitsFirst: true });
}
