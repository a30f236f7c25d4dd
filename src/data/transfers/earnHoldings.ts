import { queryOptions } from '@tanstack/react-query';
import { decimalText, flag, lenientList, optional, record, text } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const readHoldings = record({
  /** The user has an earn account. */
  opened: flag,
  /** Each coin that it takes, with what is in there and can leave at any time. */
  symbols: optional(lenientList(record({ symbol: text, value: decimalText })), []),
});

export const earnHoldingsQuery = queryOptions({
  queryKey: ['earnHoldings'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get('/api/earn/product/transfer-assets', { read: readHoldings, signal }), {
      opened: false,
      symbols: [],
    }),
});
