import { queryOptions } from '@tanstack/react-query';
import { decimalText, flagOrFalse, record, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingKey } from '../recordPages';

const readCanApply = record({
  canApply: flagOrFalse,
  /** In the exchange's words, for who can't. */
  errorMsg: textOrEmpty,
});

/** Whether the user may ask to lead others. */
export const askCanApply = () => get('/follow/leader/check-can-apply', { read: readCanApply });

const readAssetCheck = record({
  /** Of all accounts together, in USDT. */
  totalBalanceUsdt: decimalText,
  minBalance: decimalText,
});

export type AssetCheck = ReturnType<typeof readAssetCheck>;

/** What the user has, and what a lead trader has to have. */
export const assetCheck = queryOptions<AssetCheck>({
  queryKey: [copyingKey, 'assetCheck'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await get('/follow/leader/query/current-user-asset', { read: readAssetCheck, signal }),
    ),
});
