import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { EARN } from './queries';

const SECONDS = 5;
const LIVE = ['products', 'product', 'positions', 'position', 'autoSubscription'];

/** Products open and close by themselves, and interest comes in, while the page is looked at. */
export function useLiveEarn() {
  const client = useQueryClient();
  const reload = () => {
    for (const part of LIVE) {
      const queryKey = [EARN, part];
      void client.refetchQueries(
        { queryKey, type: 'active', predicate: ({ state }) => state.data !== undefined },
        { cancelRefetch: false },
      );
    }
  };
  useIntervalTask(SECONDS, reload, { firstCounter: 1 });
}
