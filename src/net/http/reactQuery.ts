import { createStore } from 'zustand/vanilla';
import type { createQueryClient, retainPageData, retryFailedQueries } from './createQueryClient';

/** Functions that depend on React Query. They are null until `loadReactQuery` has finished. */
interface QueryFunctions {
  readonly createClient: typeof createQueryClient | null;
  readonly retainPageData: typeof retainPageData | null;
  readonly retryFailedQueries: typeof retryFailedQueries | null;
}

export const reactQuery = createStore<QueryFunctions>(() => ({
  createClient: null,
  retainPageData: null,
  retryFailedQueries: null,
}));

/**
 * Loads React Query. For users who aren't signed in, the first screen shows only live data, and
 * appears sooner without it. Components that call `useQuery` are loaded later, and their loaders
 * have to wait for this.
 */
export async function loadReactQuery(): Promise<void> {
  const loaded = await import('./createQueryClient');
  const { createQueryClient: createClient, retainPageData, retryFailedQueries } = loaded;
  reactQuery.setState({ createClient, retainPageData, retryFailedQueries });
}
