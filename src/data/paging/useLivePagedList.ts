import { type InfiniteData, type Query, useQueryClient } from '@tanstack/react-query';
import { askUnseen } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import type { PagedQuery } from './pagedQuery';
import { type PagedList, usePagedList } from './usePagedList';

const SECONDS = 3;
/** A list at rest has loaded the next page already. */
const AT_REST = 2;

/** Whether its reader waits for an older page: who reloads the list now drops that. */
export const isLoadingMore = ({ state: { fetchStatus, fetchMeta } }: Query): boolean =>
  fetchStatus === 'fetching' && Boolean(fetchMeta?.fetchMore);

/** For who reloads lists by itself. Whatever has no pages is at rest, too. */
export const isAtRest = (query: Query): boolean =>
  !isLoadingMore(query) &&
  ((query.state.data as Partial<InfiniteData<unknown>> | null)?.pages?.length ?? 0) <= AT_REST;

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
