import { queryOptions } from '@tanstack/react-query';
import { decimalOrNull, record, strictDecimalOrZero } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingQueryKey } from '../recordPages';

const readLimits = record({
  followCapitalMin: strictDecimalOrZero,
  /** Null if there is no maximum. The exchange sends 0 then. */
  followCapitalMax: (value) => {
    const maximum = decimalOrNull(value);
    return Number(maximum) > 0 ? maximum : null;
  },
});

/** Minimum and maximum amount of a copy, in USDT. */
export const copyLimitsQuery = queryOptions({
  queryKey: [copyingQueryKey, 'limits'],
  staleTime: 60_000,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get('/follow/copytrade-config/query', { read: readLimits, signal })),
});
