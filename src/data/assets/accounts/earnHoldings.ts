import { queryOptions } from '@tanstack/react-query';
import { decimalZeroIfMissing, flag, lenientList, optional, record, text } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

export interface EarnHoldings {
  /** Whether the user has an earn account. */
  readonly opened: boolean;
  /**
   * Coins that the account can hold, with the amount that can be taken out at any time; null if it
   * can't be read.
   */
  readonly symbols: readonly { readonly symbol: string; readonly value: string | null }[];
}

const readHoldings = record<EarnHoldings>({
  opened: optional(flag, false),
  symbols: lenientList(record({ symbol: text, value: decimalZeroIfMissing })),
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
