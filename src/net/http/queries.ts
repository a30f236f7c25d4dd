import { createStore } from 'zustand/vanilla';
import type { askFailedAgain, createQueryClient, mountClient } from './createQueryClient';

interface Queries {
  /** All are null until `loadQueries` has ended. */
  readonly createClient: typeof createQueryClient | null;
  readonly mountClient: typeof mountClient | null;
  readonly askFailedAgain: typeof askFailedAgain | null;
}

export const queries = createStore<Queries>(() => ({
  createClient: null,
  mountClient: null,
  askFailedAgain: null,
}));

/**
 * A guest's first screen shows live data only, and is there sooner without what keeps the answers
 * of the exchange. All that asks with `useQuery` comes later, and its loader waits for this.
 */
export async function loadQueries(): Promise<void> {
  const loaded = await import('./createQueryClient');
  const { createQueryClient: createClient, mountClient, askFailedAgain } = loaded;
  queries.setState({ createClient, mountClient, askFailedAgain });
}
