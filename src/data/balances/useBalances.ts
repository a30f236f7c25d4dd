import { useQuery } from '@tanstack/react-query';
import { useIsSignedIn } from '@/session';
import type { CoinBalance } from './accounts/CoinBalance';
import { balanceQueries } from './balanceQueries';

/** Each answers a query: `data` stays undefined for a guest and until the first answer has come. */
export const useAccountTotals = () =>
  useQuery({ ...balanceQueries.total, enabled: useIsSignedIn() });
export const useSpotBalances = () => useQuery({ ...balanceQueries.spot, enabled: useIsSignedIn() });
export const useOverviewBalances = () =>
  useQuery({ ...balanceQueries.overview, enabled: useIsSignedIn() });
export const useFuturesAssets = () =>
  useQuery({ ...balanceQueries.futures, enabled: useIsSignedIn() });
export const useEarnSummary = () => useQuery({ ...balanceQueries.earn, enabled: useIsSignedIn() });

/** What the spot account has of one coin: `useCoinBalance('USDT')?.normalBalance`. */
export const useCoinBalance = (coin: string): CoinBalance | undefined =>
  useQuery({
    ...balanceQueries.spot,
    enabled: useIsSignedIn(),
    select: ({ allCoinMap }) => allCoinMap[coin],
  }).data;
