import { queryOptions } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { readAccountTotals } from './accounts/AccountTotals';
import { readEarnSummary } from './accounts/EarnSummary';
import { readFuturesAssets } from './accounts/FuturesAssets';
import { readSpotAccount } from './accounts/SpotAccount';

/** The parts that are loaded apart from each other, so that a screen asks only for what it shows. */
export type BalancePart = 'total' | 'spot' | 'overview' | 'futures' | 'earn';

export const balanceKey = (part: BalancePart) => ['balances', part] as const;

const posted = <T>(part: BalancePart, path: string, read: Reader<T>) =>
  queryOptions({
    queryKey: balanceKey(part),
    queryFn: ({ signal }) => post(path, { body: {}, read, signal }).then(dataOrThrow<T>),
  });

export const balanceQueries = {
  total: posted('total', '/spot/api/finance/total_account_balance', readAccountTotals),
  spot: posted('spot', '/spot/api/finance/v4/account_balance', readSpotAccount),
  overview: posted('overview', '/spot/api/finance/v4/account_balance/all', readSpotAccount),
  futures: posted('futures', '/futures/api/position/get_assets_list', readFuturesAssets),
  earn: queryOptions({
    queryKey: balanceKey('earn'),
    queryFn: ({ signal }) =>
      get('/api/earn/account/summary', { read: readEarnSummary, signal }).then(dataOrThrow),
  }),
} as const;
