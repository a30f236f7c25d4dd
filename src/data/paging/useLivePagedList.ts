import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import type { PagedQuery } from './pagedQuery';
import { type PagedList, usePagedList } from './usePagedList';

const SECONDS = 3;

/**
 * The same, and what is new is seen to arrive, in step with the balance beside it. Whoever has gone on
 * to older records isn't waiting for anything new.
 */
export function useLivePagedList<Item, PageKey>(query: PagedQuery<Item, PageKey>): PagedList<Item> {
  const client = useQueryClient();
  const { queryKey } = query;
  const reload = () => {
    if (client.getQueryData(queryKey)?.pages.length !== 1) return;
    void client.refetchQueries({ queryKey, exact: true }, { cancelRefetch: false });
  };
  useIntervalTask(SECONDS, reload, { firstCounter: 1 });
  return usePagedList(query);
}
