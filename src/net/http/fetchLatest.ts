import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { withTimeout } from '@/lib/withTimeout';

/**
 * Maximum time to wait. The user has tapped a button and is waiting, but their money depends on the
 * response.
 */
const TIMEOUT_MS = 10_000;

/**
 * Loads the current data, never cached data. For a last check that the terms are still the same,
 * right before an order or another action is sent.
 */
export function fetchLatest<Data, Key extends QueryKey>(
  client: QueryClient,
  query: FetchQueryOptions<Data, Error, Data, Key>,
): Promise<Data> {
  const { queryKey } = query;
  // A response in flight may be outdated. Callers that wait for it receive the new one instead.
  void client.cancelQueries({ queryKey, exact: true }, { silent: true, revert: false });
  // If the device's clock was set back, the previous response would seem to come from the future,
  // and never become stale.
  void client.invalidateQueries({ queryKey, exact: true, refetchType: 'none' });
  return withTimeout(client.fetchQuery({ ...query, retry: false, staleTime: 0 }), TIMEOUT_MS);
}
