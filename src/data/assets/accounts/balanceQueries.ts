import { queryOptions } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { readAccountTotals } from './AccountTotals';
import { readEarnSummary } from './EarnSummary';
import { readFuturesAssets } from './FuturesAssets';
import { keepListedBalance } from './listedBalance';
import { readSpotAccount } from './SpotAccount';

/** The parts that are loaded apart from each other, so that a screen asks only for what it shows. */
export type BalancePart = 'total' | 'spot' | 'overview' | 'futures' | 'earn';

export const balanceKey = (part: BalancePart) => ['balances', part] as const;

/** With it begin the keys of what pages show of a single coin: it moves along with the balances. */
export const coinBalancesKey = ['balances', 'coin'] as const;

const ask = <T>(path: string, read: Reader<T>, signal: AbortSignal) =>
  post(path, { body: {}, read, signal }).then(dataOrThrow<T>);

/** A view that appears asks anew: an old balance is a wrong one. */
const staleTime = 0;

export const balanceQueries = {
  total: queryOptions({
    queryKey: balanceKey('total'),
    staleTime,
    queryFn: ({ signal }) =>
      ask('/spot/api/finance/total_account_balance', readAccountTotals, signal).then(
        keepListedBalance,
      ),
  }),
  spot: queryOptions({
    queryKey: balanceKey('spot'),
    staleTime,
    queryFn: ({ signal }) => ask('/spot/api/finance/v4/account_balance', readSpotAccount, signal),
  }),
  overview: queryOptions({
    queryKey: balanceKey('overview'),
    staleTime,
    queryFn: ({ signal }) =>
      ask('/spot/api/finance/v4/account_balance/all', readSpotAccount, signal),
  }),
  futures: queryOptions({
    queryKey: balanceKey('futures'),
    staleTime,
    queryFn: ({ signal }) =>
      ask('/futures/api/position/get_assets_list', readFuturesAssets, signal),
  }),
  earn: queryOptions({
    queryKey: balanceKey('earn'),
    staleTime,
    queryFn: ({ signal }) =>
      get('/api/earn/account/summary', { read: readEarnSummary, signal }).then(dataOrThrow),
  }),
} as const;
