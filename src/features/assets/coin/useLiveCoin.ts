import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { coinDetails } from './coinQueries';

const SECONDS = 3;

/** Keeps the figures of a coin's page up to date while it is shown. */
export function useLiveCoin() {
  const client = useQueryClient();
  const reload = () =>
    client.refetchQueries({ ...coinDetails, type: 'active' }, { cancelRefetch: false });
  useIntervalTask(SECONDS, () => void reload(), { firstCounter: 1 });
  return () => client.invalidateQueries(coinDetails);
}
