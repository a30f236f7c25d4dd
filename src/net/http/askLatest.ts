import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { withinTime } from '@/lib/withinTime';

/** The user has tapped and waits. Pages that stay right by themselves ask every ten seconds. */
const [PATIENCE_MS, FRESH_MS] = [1000, 15_000];

/**
 * What holds now, for terms that are looked at once more before a change leaves. Where the network is
 * slow, what has come so lately will do.
 */
export async function askLatest<Data, Key extends QueryKey>(
  client: QueryClient,
  query: FetchQueryOptions<Data, Error, Data, Key>,
): Promise<Data> {
  const asked = { ...query, retry: false };
  const latest = client.fetchQuery({ ...asked, staleTime: 0 });
  return withinTime(latest, PATIENCE_MS).catch(() =>
    withinTime(client.fetchQuery({ ...asked, staleTime: FRESH_MS }), PATIENCE_MS),
  );
}
