import { queryOptions } from '@tanstack/react-query';
import { amountText, decimalOrNull, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingKey } from '../recordPages';

const readLimits = record({
  followCapitalMin: amountText,
  /** Null for none. */
  followCapitalMax: decimalOrNull,
});

/** Between which sums a copy can be, in USDT. */
export const copyLimits = queryOptions({
  queryKey: [copyingKey, 'limits'],
  staleTime: 60_000,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get('/follow/copytrade-config/query', { read: readLimits, signal })),
});
