import { queryOptions, useQuery } from '@tanstack/react-query';
import { dataOrThrow, post } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { readFeeLevel } from './FeeLevel';

const feeLevelQuery = queryOptions({
  queryKey: ['feeLevel'],
  queryFn: ({ signal }) =>
    post('/spot/api/membership/get_user_fee_discount', {
      body: {},
      read: readFeeLevel,
      signal,
    }).then(dataOrThrow),
});

export const useFeeLevel = () => useQuery({ ...feeLevelQuery, enabled: useIsSignedIn() }).data;

/** What an order that is filled at once costs, as a part of it; null when it isn't known. */
export const useSpotFeeRate = (): string | null => useFeeLevel()?.currencySpotTaker ?? null;
