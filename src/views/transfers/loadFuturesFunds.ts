import type { QueryClient } from '@tanstack/react-query';
import { balanceQueries } from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { MINUTE } from '@/lib/dates';
import { withTimeout } from '@/lib/withTimeout';

/** Short, as the user has tapped and is waiting. */
const TIMEOUT_MS = 1500;

/** Returns data that was loaded less than a minute ago, as a fallback for slow connections. */
function recentlyCached<T>(client: QueryClient, queryKey: readonly unknown[]): T | undefined {
  const state = client.getQueryState<T>(queryKey);
  return state && Date.now() - state.dataUpdatedAt < MINUTE ? state.data : undefined;
}

/**
 * Loads the balances of the futures account, and the bonus in it. Each of them is undefined if the
 * exchange doesn't respond in time and no recent data is cached.
 */
export async function loadFuturesFunds(client: QueryClient) {
  const loadOrUseCached = <T>(request: Promise<T>, queryKey: readonly unknown[]) =>
    withTimeout(request, TIMEOUT_MS).catch(() => recentlyCached<T>(client, queryKey));
  const { futures: assets } = balanceQueries;
  const [bonus, futures] = await Promise.all([
    loadOrUseCached(
      client.fetchQuery({ ...activeBonusQuery, retry: false }),
      activeBonusQuery.queryKey,
    ),
    loadOrUseCached(client.fetchQuery({ ...assets, retry: false }), assets.queryKey),
  ]);
  return { bonus, futures };
}
