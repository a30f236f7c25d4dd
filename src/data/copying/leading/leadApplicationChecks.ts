import { queryOptions } from '@tanstack/react-query';
import { decimalText, flagOrFalse, record, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingQueryKey } from '../recordPages';

const readCanApply = record({
  canApply: flagOrFalse,
  /** The exchange's explanation if the user can't apply. */
  errorMsg: textOrEmpty,
});

/** Fetches whether the user may apply to become a lead trader. */
export const fetchCanApply = () => get('/follow/leader/check-can-apply', { read: readCanApply });

const readAssetCheck = record({
  /** Value of all accounts together, in USDT. */
  totalBalanceUsdt: decimalText,
  minBalance: decimalText,
});

export type AssetCheck = ReturnType<typeof readAssetCheck>;

/** The user's balance, and the minimum balance for lead traders. */
export const assetCheckQuery = queryOptions<AssetCheck>({
  queryKey: [copyingQueryKey, 'assetCheck'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await get('/follow/leader/query/current-user-asset', { read: readAssetCheck, signal }),
    ),
});
