import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import type { PagedQuery } from './pagedQuery';
import { type PagedList, usePagedList } from './usePagedList';

const SECONDS = 3;
/** A list at rest has loaded the next page already. */
const AT_REST = 2;

/**
 * The same, and what is new is seen to arrive, in step with the balance beside it. Whoever has gone on
 * to older records isn't waiting for anything new.
 */
export function useLivePagedList<Item, PageKey>(query: PagedQuery<Item, PageKey>): PagedList<Item> {
  const client = useQueryClient();
  const { queryKey } = query;
  /** A failure stays in sight until there is an answer: it would blink with each try. */
  const askUnseen = () =>
    client
      .fetchInfiniteQuery({ ...query, queryKey: ['unseen', ...queryKey], retry: false, gcTime: 0 })
      .then(
        (data) => void client.setQueryData(queryKey, data),
        () => {},
      );
  const reload = () => {
    const { data, status } = client.getQueryState(queryKey) ?? {};
    if (!data && status === 'error') void askUnseen();
    if (!data || data.pages.length > AT_REST) return;
    void client.refetchQueries({ queryKey, exact: true }, { cancelRefetch: false });
  };
  useIntervalTask(SECONDS, reload, { firstCounter: 1 });
  return usePagedList(query);
}
