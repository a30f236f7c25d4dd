import type { QueryClient } from '@tanstack/react-query';
import { balanceQueries } from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { MINUTE } from '@/lib/dates';
import { withinTime } from '@/lib/withinTime';

/** The user has tapped and waits. */
const PATIENCE_MS = 1500;

/** On a slow line what the form has just loaded still holds. */
function recent<T>(client: QueryClient, queryKey: readonly unknown[]): T | undefined {
  const state = client.getQueryState<T>(queryKey);
  return state && Date.now() - state.dataUpdatedAt < MINUTE ? state.data : undefined;
}

/** What lies in the futures account, and the bonus in it; undefined where the exchange doesn't answer. */
export async function futuresNow(client: QueryClient) {
  const known = <T>(answer: Promise<T>, queryKey: readonly unknown[]) =>
    withinTime(answer, PATIENCE_MS).catch(() => recent<T>(client, queryKey));
  const { futures: assets } = balanceQueries;
  const [bonus, futures] = await Promise.all([
    known(client.fetchQuery({ ...activeBonusQuery, retry: false }), activeBonusQuery.queryKey),
    known(client.fetchQuery({ ...assets, retry: false }), assets.queryKey),
  ]);
  return { bonus, futures };
}
