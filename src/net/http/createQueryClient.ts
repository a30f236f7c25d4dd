import { QueryClient } from '@tanstack/react-query';
import { isNetworkOrServerError, RequestError } from './ApiResult';

export { retainPageData } from './retainPageData';
export { retryFailedQueries } from './retryInBackground';

/**
 * Returns whether another attempt may succeed. After a long wait, the user first sees the error,
 * and the page repeats the query later.
 */
export const isTemporaryError = (error: unknown) =>
  !(error instanceof RequestError) || (isNetworkOrServerError(error) && !error.tookLong);

/** Contains the data of one account, so every account needs its own client. */
export const createQueryClient = () =>
  new QueryClient({
    defaultOptions: {
      queries: {
        // Phones often report wrongly that they are offline, so always send the request.
        networkMode: 'always',
        refetchOnReconnect: true,
        staleTime: 10_000,
        // Covered pages have no active queries, but still need their data. `retainPageData` removes
        // it when it is no longer needed.
        gcTime: Number.POSITIVE_INFINITY,
        retry: (failures, error) => failures < 2 && isTemporaryError(error),
      },
      // An order must be sent now or not at all, never automatically when the network is back.
      mutations: { networkMode: 'always', retry: false },
    },
  });

/**
 * For queries that a screen can't do without: repeats them until they succeed or the screen closes.
 */
export const retryUntilLoaded = { retry: true, retryDelay: 3000 } as const;
