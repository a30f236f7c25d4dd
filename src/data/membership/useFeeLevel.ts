import { queryOptions, useQuery } from '@tanstack/react-query';
import { decimalOrNull, integer, optionalRecord, orElse, textOrEmpty } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useIsSignedIn } from '@/session';

/** The user's membership level and trading fees, with the exchange's field names. */
const readFeeLevel = optionalRecord({
  levelId: textOrEmpty,
  levelName: textOrEmpty,
  currencySpotTaker: decimalOrNull,
  currencySpotMaker: decimalOrNull,
  currencyFuturesTaker: decimalOrNull,
  currencyFuturesMaker: decimalOrNull,
  /** 1 if fees are paid in the platform's coin, at a discount. */
  useFeeCoinOpen: orElse(integer, 0),
  feeCoinRate: decimalOrNull,
  platformCoin: textOrEmpty,
});

export type FeeLevel = ReturnType<typeof readFeeLevel>;

export const feeLevelQuery = queryOptions({
  queryKey: ['feeLevel', 'own'],
  queryFn: ({ signal }) =>
    post('/spot/api/membership/get_user_fee_discount', {
      body: {},
      read: readFeeLevel,
      signal,
    }).then(dataOrThrow),
});

export const useFeeLevel = () => useQuery({ ...feeLevelQuery, enabled: useIsSignedIn() }).data;

/**
 * Returns the fee rate for orders that are filled immediately, as a fraction of the amount. Null if
 * it is unknown.
 */
export const useSpotFeeRate = (): string | null => useFeeLevel()?.currencySpotTaker ?? null;
