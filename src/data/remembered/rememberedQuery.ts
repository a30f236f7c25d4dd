import type { QueryFunctionContext } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import { keepAnswer, keptAnswer } from '@/platform/storage';

/**
 * For a query that a first screen waits for: it begins with the answer of the last run and asks for
 * a new one at once. `read` must also accept what it has read before.
 * `queryOptions({ queryKey, ...rememberedQuery('market_index_tabs', readTabs, fetchTabs) })`
 */
export const rememberedQuery = <T>(
  key: string,
  read: Reader<T>,
  ask: (context: QueryFunctionContext) => Promise<T>,
) => ({
  async queryFn(context: QueryFunctionContext): Promise<T> {
    const answer = await ask(context);
    void keepAnswer(key, answer);
    return answer;
  },
  initialData: () => keptAnswer(key, read) ?? undefined,
  initialDataUpdatedAt: 0,
});
