import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { askUnseen } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { type BalancePart, balanceKey, balanceQueries, coinBalancesKey } from './balanceQueries';
import type { CoinBalance } from './CoinBalance';
import { balanceOf } from './SpotAccount';

/** Each answers a query: `data` stays undefined for a guest and until the first answer has come. */
export const useAccountTotals = () =>
  useQuery({ ...balanceQueries.total, enabled: useIsSignedIn() });
export const useSpotBalances = () => useQuery({ ...balanceQueries.spot, enabled: useIsSignedIn() });
export const useFuturesAssets = () =>
  useQuery({ ...balanceQueries.futures, enabled: useIsSignedIn() });

/**
 * What the spot account has of one coin, by its `coinName`: `useCoinBalance('USDT')?.normalBalance`. 0 of one
 * that it doesn't name, undefined while nobody knows.
 */
export const useCoinBalance = (coin: string): CoinBalance | undefined =>
  useQuery({
    ...balanceQueries.spot,
    enabled: useIsSignedIn(),
    select: (account) => balanceOf(account, coin),
  }).data;

const SECONDS = 3;
/** What has just been asked for after an order or a transfer needn't be asked for again. */
const FRESH_MS = 1000;

/**
 * Keeps balances up to date while the view that calls this is shown: `useLiveBalances('spot')`.
 * Called once by a page; the views in it read with the other hooks.
 */
export function useLiveBalances(...parts: readonly BalancePart[]) {
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  const reload = () => {
    for (const part of parts) {
      const queryKey = balanceKey(part);
      const { dataUpdatedAt = 0 } = client.getQueryState(queryKey) ?? {};
      if (dataUpdatedAt === 0) askUnseen(client, { queryKey });
      else if (Math.abs(Date.now() - dataUpdatedAt) >= FRESH_MS) {
        void client.refetchQueries({ queryKey, type: 'active' }, { cancelRefetch: false });
      }
    }
  };
  useIntervalTask(SECONDS, reload, { paused: !isSignedIn });
}

/**
 * For after something that moves money: `await reloadBalances('spot', 'futures')`. An answer that
 * was already on its way is dropped, as it may tell of the time before. Covered pages are kept up to
 * date too: who goes back must not see for a moment what was there before.
 */
export function useReloadBalances() {
  const client = useQueryClient();
  return (...parts: readonly BalancePart[]) => reloadBalances(client, parts);
}

/**
 * Some of these coins have gone to the spot account, or have left it: how much is there now only the next answer
 * tells. Until then "Max" would mean the old sum.
 */
export const forgetSpot = (client: QueryClient, coins: readonly string[]) =>
  client.setQueryData(
    balanceQueries.spot.queryKey,
    (account) => account && { ...account, unknownCoins: [...account.unknownCoins, ...coins] },
  );

/**
 * Orders are many, and so are the coins that were looked at before: after an order only the `coins` that
 * are in sight, the 'active' ones, are asked for.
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
