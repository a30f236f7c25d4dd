import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { withinTime } from '@/lib/withinTime';

/** The user has tapped and waits, and his money depends on it. */
const PATIENCE_MS = 10_000;

/**
 * What holds now, for terms that are looked at once more before a change leaves. What has come before is
 * no answer: it would be compared with itself.
 */
export function askLatest<Data, Key extends QueryKey>(
  client: QueryClient,
  query: FetchQueryOptions<Data, Error, Data, Key>,
): Promise<Data> {
  const { queryKey } = query;
  // An answer that was already on its way tells of the time before. Who waits for that gets this one.
  void client.cancelQueries({ queryKey, exact: true }, { silent: true, revert: false });
  // By a clock that was set back the last answer is of the future, and never old.
  void client.invalidateQueries({ queryKey, exact: true, refetchType: 'none' });
  return withinTime(client.fetchQuery({ ...query, retry: false, staleTime: 0 }), PATIENCE_MS);
}
