import { queryOptions } from '@tanstack/react-query';
import type { MarketType } from '@/data/markets';
import { type CoinLaunch, readLaunches } from '@/data/markets/launches';
import { dataOrThrow, get, post } from '@/net/http';
import { readSearchAnswer } from './SearchAnswer';

/** Capitals don't matter, and an answer that has come once stays when the next try fails. */
export const searchQuery = (keyword: string) =>
  queryOptions({
    queryKey: ['search', keyword.toLowerCase()],
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await get('/operations/api/app_search/v1/query', {
          query: { keyword },
          read: readSearchAnswer,
          signal,
        }),
      ),
    // Who types on doesn't wait for the second try of a word that is gone.
    retry: false,
    staleTime: 30_000,
  });

const MOST_CONTRACTS = 10;

const fetchLaunches = (market: MarketType) =>
  market === 'spot'
    ? get('/spot/api/common/gainers-list', { read: readLaunches })
    : post('/futures/api/new_coin/get_futures_new_coin_list', {
        query: { limit: MOST_CONTRACTS },
        read: readLaunches,
      });

/** What opens soon or has just opened on one market. */
export const newListingsQuery = (market: MarketType) =>
  queryOptions({
    queryKey: ['search', 'newListings', market],
    queryFn: async (): Promise<readonly CoinLaunch[]> =>
      dataOrThrow(await fetchLaunches(market), []).map((launch) => ({
        ...launch,
        type: market === 'spot' ? 'SPOT' : 'FUTURES',
      })),
  });
