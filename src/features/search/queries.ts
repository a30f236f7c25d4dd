import { queryOptions } from '@tanstack/react-query';
import type { MarketType } from '@/data/markets';
import { type PromotedCoin, readPromotedCoins } from '@/data/markets/launches';
import { dataOrThrow, get, post } from '@/net/http';
import { readSearchResponse } from './SearchResponse';

/**
 * Searches for a keyword. "BTC" and "btc" share one cached response, which is kept if a reload
 * fails.
 */
export const searchQuery = (keyword: string) =>
  queryOptions({
    queryKey: ['search', keyword.toLowerCase()],
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await get('/operations/api/app_search/v1/query', {
          query: { keyword },
          read: readSearchResponse,
          signal,
        }),
      ),
    // By the time of a retry, the user has usually typed something else.
    retry: false,
    staleTime: 30_000,
  });

const MAX_CONTRACTS = 10;

const fetchLaunches = (market: MarketType) =>
  market === 'spot'
    ? get('/spot/api/common/gainers-list', { read: readPromotedCoins })
    : post('/futures/api/new_coin/get_futures_new_coin_list', {
        query: { limit: MAX_CONTRACTS },
        read: readPromotedCoins,
      });

/** Upcoming and recent listings on one market. */
export const newListingsQuery = (market: MarketType) =>
  queryOptions({
    queryKey: ['search', 'newListings', market],
    queryFn: async (): Promise<readonly PromotedCoin[]> =>
      dataOrThrow(await fetchLaunches(market), []).map((launch) => ({
        ...launch,
        type: market === 'spot' ? 'SPOT' : 'FUTURES',
      })),
  });
