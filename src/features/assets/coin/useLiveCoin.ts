import { type Query, useQueryClient } from '@tanstack/react-query';
import { askUnseen } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { coinDetails } from './coinQueries';

const SECONDS = 3;

const shown = {
  ...coinDetails,
  type: 'active',
  predicate: (query: Query) => query.state.data !== undefined,
} as const;

/** Keeps the figures of a coin's page up to date while it is shown. */
export function useLiveCoin() {
  const client = useQueryClient();
  const reload = () => {
    askUnseen(client, coinDetails);
    void client.refetchQueries(shown, { cancelRefetch: false });
  };
  useIntervalTask(SECONDS, reload, { firstCounter: 1 });
  return () => client.invalidateQueries(coinDetails);
}
