import { useQueryClient } from '@tanstack/react-query';
import { askUnseen } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { AT_REST } from './isAtRest';
import type { PagedQuery } from './pagedQuery';
import { type PagedList, usePagedList } from './usePagedList';

const SECONDS = 3;

/**
 * The same, and what is new is seen to arrive, in step with the balance beside it. Whoever has gone on
 * to older records isn't waiting for anything new.
 */
export function useLivePagedList<Item extends object>(query: PagedQuery<Item>): PagedList<Item> {
  const client = useQueryClient();
  const { queryKey } = query;
  const reload = () => {
    askUnseen(client, { queryKey, exact: true });
    const data = client.getQueryData(queryKey);
    if (!data || data.pages.length > AT_REST) return;
    void client.refetchQueries({ queryKey, exact: true }, { cancelRefetch: false });
  };
  useIntervalTask(SECONDS, reload, { firstCounter: 1 });
  return usePagedList(query);
}
