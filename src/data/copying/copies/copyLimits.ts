import { queryOptions } from '@tanstack/react-query';
import { amountText, decimalOrNull, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingKey } from '../recordPages';

const readLimits = record({
  followCapitalMin: amountText,
  /** Null for none, which 0 says, too. */
  followCapitalMax: (value) => {
    const most = decimalOrNull(value);
    return Number(most) > 0 ? most : null;
  },
});

/** Between which sums a copy can be, in USDT. */
export const copyLimits = queryOptions({
  queryKey: [copyingKey, 'limits'],
  staleTime: 60_000,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get('/follow/copytrade-config/query', { read: readLimits, signal })),
});
