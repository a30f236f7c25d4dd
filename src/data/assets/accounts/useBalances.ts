import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { retryInBackground } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { type BalancePart, balanceKey, balanceQueries, coinBalancesKey } from './balanceQueries';
import type { CoinBalance } from './CoinBalance';
import { balanceOf } from './CoinHoldings';

/**
 * Returns a query, like the next two hooks. Its `data` is undefined if the user isn't signed in,
 * and until the first response has arrived.
 */
export const useAccountTotals = () =>
  useQuery({ ...balanceQueries.total, enabled: useIsSignedIn() });
export const useSpotBalances = () => useQuery({ ...balanceQueries.spot, enabled: useIsSignedIn() });
export const useFuturesAssets = () =>
  useQuery({ ...balanceQueries.futures, enabled: useIsSignedIn() });

/**
 * Returns the spot account's balance of a coin, by its `coinName`:
 * `useCoinBalance('USDT')?.normalBalance`. Zero if the account doesn't list the coin, undefined if
 * the balance isn't known.
 */
export const useCoinBalance = (coin: string): CoinBalance | undefined =>
  useQuery({
    ...balanceQueries.spot,
    enabled: useIsSignedIn(),
    select: (account) => balanceOf(account, coin),
  }).data;

const RELOAD_SECONDS = 3;
/** Balances that were loaded this recently, such as after an order, aren't loaded again. */
const MIN_RELOAD_AGE_MS = 1000;

/**
 * Keeps balances up to date while the calling component is visible: `useLiveBalances('spot')`. Call
 * this once per page. The components in it use the other hooks.
 */
export function useLiveBalances(...parts: readonly BalancePart[]) {
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  const reload = () => {
    for (const part of parts) {
      const queryKey = balanceKey(part);
      const { dataUpdatedAt = 0 } = client.getQueryState(queryKey) ?? {};
      if (dataUpdatedAt === 0) retryInBackground(client, { queryKey });
      else if (Math.abs(Date.now() - dataUpdatedAt) >= MIN_RELOAD_AGE_MS) {
        void client.refetchQueries({ queryKey, type: 'active' }, { cancelRefetch: false });
      }
    }
  };
  useIntervalTask(RELOAD_SECONDS, reload, { paused: !isSignedIn });
}

/**
 * Returns a function that reloads balances after money was moved: `await reload('spot',
 * 'futures')`. It cancels requests in flight, as their responses may be outdated. It also reloads
 * covered pages, so that going back never shows old balances.
 */
export function useReloadBalances() {
  const client = useQueryClient();
  return (...parts: readonly BalancePart[]) => reloadBalances(client, parts);
}

/**
 * Marks the spot balances of these coins as unknown after they have changed, until the next
 * response arrives. Otherwise "Max" would still use the old balance.
 */
export const markSpotUnknown = (client: QueryClient, coins: readonly string[]) =>
  client.setQueryData(
    balanceQueries.spot.queryKey,
    (account) => account && { ...account, unknownCoins: [...account.unknownCoins, ...coins] },
  );

/**
 * Reloads balances, including those of single coins that the user has viewed before. Orders are
 * frequent, so pass `coins: 'active'` after an order: it reloads only the coins on screen.
 */
export async function reloadBalances(
  client: QueryClient,
  parts: readonly BalancePart[],
  { coins = 'all' }: { readonly coins?: 'all' | 'active' } = {},
) {
  await Promise.all([
    ...parts.map((part) =>
      client.invalidateQueries({ queryKey: balanceKey(part), refetchType: 'all' }),
    ),
    client.invalidateQueries({ queryKey: coinBalancesKey, refetchType: coins }),
  ]);
}
