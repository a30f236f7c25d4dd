import type { Reader } from '@/lib/read';
import { readStoredJson, writeStoredJson } from '@/platform/storage';

/**
 * For a query that a first screen waits for: it begins with the answer of the last run and asks for
 * a new one at once. `read` must also accept what it has read before.
 * `queryOptions({ queryKey, ...rememberedQuery('market_index_tabs', readTabs, fetchTabs) })`
 */
export const rememberedQuery = <T>(storedKey: string, read: Reader<T>, ask: () => Promise<T>) => ({
  async queryFn(): Promise<T> {
    const answer = await ask();
    writeStoredJson(storedKey, answer);
    return answer;
  },
  initialData: () => readStoredJson<T | undefined>(storedKey, read, undefined),
  initialDataUpdatedAt: 0,
});
