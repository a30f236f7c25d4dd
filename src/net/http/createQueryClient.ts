import { QueryClient } from '@tanstack/react-query';
import { isLost, RequestError } from './ApiResult';

export { askFailedAgain } from './askUnseen';
export { mountClient } from './mountClient';

/** The exchange may answer the next time. After a long wait the user hears of it, and his page asks again. */
export const mayPass = (error: unknown) =>
  !(error instanceof RequestError) || (isLost(error) && !error.tookLong);

/** The server answers of one account: each gets a client of its own. */
export const createQueryClient = () =>
  new QueryClient({
    defaultOptions: {
      queries: {
        // A phone's own idea of being offline is often wrong: ask, and show what comes of it.
        networkMode: 'always',
        refetchOnReconnect: true,
        staleTime: 10_000,
        // A covered page has nobody who looks at its data: `mountClient` knows who will come back to them.
        gcTime: Number.POSITIVE_INFINITY,
        retry: (failures, error) => failures < 2 && mayPass(error),
      },
      // An order must leave now or not at all, never by itself when the network is back.
      mutations: { networkMode: 'always', retry: false },
    },
  });

/** For a query that a screen can't do without: it keeps asking while the screen is open. */
export const untilLoaded = { retry: true, retryDelay: 3000 } as const;
