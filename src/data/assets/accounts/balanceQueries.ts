import { queryOptions } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { readAccountTotals } from './AccountTotals';
import { readCoinHoldings } from './CoinHoldings';
import { readEarnSummary } from './EarnSummary';
import { readFuturesAssets } from './FuturesAssets';
import { rememberTotal } from './rememberTotal';

/**
 * Balances that are loaded separately, so that a page requests only those that it displays.
 * `allAccounts` contains the coins of all accounts together.
 */
export type BalancePart = 'total' | 'spot' | 'allAccounts' | 'futures' | 'earn';

export const balanceKey = (part: BalancePart) => ['balances', part] as const;

/**
 * First part of the query keys for the balances of single coins. They are reloaded together with
 * the other balances.
 */
export const coinBalancesKey = ['balances', 'coin'] as const;

const fetchBalances = <T>(path: string, read: Reader<T>, signal: AbortSignal) =>
  post(path, { body: {}, read, signal }).then(dataOrThrow<T>);

/** Balances are reloaded whenever a component that uses them is mounted. */
const staleTime = 0;

export const balanceQueries = {
  total: queryOptions({
    queryKey: balanceKey('total'),
    staleTime,
    queryFn: ({ signal }) =>
      fetchBalances('/spot/api/finance/total_account_balance', readAccountTotals, signal).then(
        rememberTotal,
      ),
  }),
  spot: queryOptions({
    queryKey: balanceKey('spot'),
    staleTime,
    queryFn: ({ signal }) =>
      fetchBalances('/spot/api/finance/v4/account_balance', readCoinHoldings, signal),
  }),
  allAccounts: queryOptions({
    queryKey: balanceKey('allAccounts'),
    staleTime,
    queryFn: ({ signal }) =>
      fetchBalances('/spot/api/finance/v4/account_balance/all', readCoinHoldings, signal),
  }),
  futures: queryOptions({
    queryKey: balanceKey('futures'),
    staleTime,
    queryFn: ({ signal }) =>
      fetchBalances('/futures/api/position/get_assets_list', readFuturesAssets, signal),
  }),
  earn: queryOptions({
    queryKey: balanceKey('earn'),
    staleTime,
    queryFn: ({ signal }) =>
      get('/api/earn/account/summary', { read: readEarnSummary, signal }).then(dataOrThrow),
  }),
} as const;
