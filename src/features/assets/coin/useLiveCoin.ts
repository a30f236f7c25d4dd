import { type Query, useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { coinDetails } from './coinQueries';

const SECONDS = 3;

/** What has never come is left to the user's own try: a view would blink with each of these. */
const shown = {
  ...coinDetails,
  type: 'active',
  predicate: (query: Query) => query.state.data !== undefined,
} as const;

/** Keeps the figures of a coin's page up to date while it is shown. */
export function useLiveCoin() {
  const client = useQueryClient();
  const reload = () => client.refetchQueries(shown, { cancelRefetch: false });
  useIntervalTask(SECONDS, () => void reload(), { firstCounter: 1 });
  return () => client.invalidateQueries(coinDetails);
}
