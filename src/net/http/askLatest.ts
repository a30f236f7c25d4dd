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
  return withinTime(client.fetchQuery({ ...query, retry: false, staleTime: 0 }), PATIENCE_MS);
}
