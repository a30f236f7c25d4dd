import type { QueryFunctionContext } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import { cachedResponse, cacheResponse } from '@/platform/storage';

/**
 * Query options for data that the app's first page needs. The query starts with the response stored
 * by the last run of the app, and fetches a new one immediately. The response is stored after it
 * was parsed, and `read` parses it again, so `read` must accept its own output.
 *
 * `queryOptions({ queryKey, ...persistedQuery('market_index_tabs', readTabs, fetchTabs) })`
 */
export const persistedQuery = <T>(
  key: string,
  read: Reader<T>,
  load: (context: QueryFunctionContext) => Promise<T>,
) => ({
  async queryFn(context: QueryFunctionContext): Promise<T> {
    const response = await load(context);
    void cacheResponse(key, response);
    return response;
  },
  initialData: () => cachedResponse(key, read) ?? undefined,
  initialDataUpdatedAt: 0,
});
