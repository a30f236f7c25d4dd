import { createStore } from 'zustand/vanilla';
import type { createQueryClient } from './createQueryClient';

interface Queries {
  /** Null until `loadQueries` has ended. */
  readonly createClient: typeof createQueryClient | null;
}

export const queries = createStore<Queries>(() => ({ createClient: null }));

/**
 * A guest's first screen shows live data only, and is there sooner without what keeps the answers
 * of the exchange. All that asks with `useQuery` comes later, and its loader waits for this.
 */
export async function loadQueries(): Promise<void> {
  const { createQueryClient: createClient } = await import('./createQueryClient');
  queries.setState({ createClient });
}
