import { useQueryClient } from '@tanstack/react-query';
import { askUnseen } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { isAtRest } from './isAtRest';
import type { PagedQuery } from './pagedQuery';
import { isAtOlder } from './useOpened';
import { type PagedList, usePagedList } from './usePagedList';

const SECONDS = 3;

/**
 * The same, and what is new is seen to arrive, in step with the balance beside it. Whoever has gone on
 * to older records isn't waiting for anything new, but sees what becomes of those under way.
 */
export function useLivePagedList<Item extends object>(
  query: PagedQuery<Item>,
  isUnderWay: (item: Item) => boolean = () => false,
): PagedList<Item> {
  const client = useQueryClient();
  const { queryKey } = query;
  const reload = () => {
    askUnseen(client, { queryKey, exact: true });
    const list = client.getQueryCache().find({ queryKey, exact: true });
    const { pages } = client.getQueryData(queryKey) ?? {};
    if (!list || !pages) return;
    const isAwaited = isAtOlder(list) && pages.some(({ items }) => items.some(isUnderWay));
    if (!isAtRest(list) && !isAwaited) return;
    void client.refetchQueries({ queryKey, exact: true }, { cancelRefetch: false });
  };
  useIntervalTask(SECONDS, reload, { firstCounter: 1 });
  return usePagedList(query);
}
