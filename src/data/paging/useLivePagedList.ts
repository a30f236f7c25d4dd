import { useQueryClient } from '@tanstack/react-query';
import { retryInBackground } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { canAutoReload } from './canAutoReload';
import type { PagedQuery } from './pagedQuery';
import { type PagedList, usePagedList } from './usePagedList';
import { isReadingOlder } from './useResetOnReopen';

const RELOAD_SECONDS = 3;

/**
 * Like `usePagedList`, but reloads the list every few seconds, so that new records appear soon
 * after the user's balance has changed. While the user reads older records, the list is reloaded
 * only if it contains pending ones.
 */
export function useLivePagedList<Item extends object>(
  query: PagedQuery<Item>,
  isPending: (item: Item) => boolean = () => false,
): PagedList<Item> {
  const client = useQueryClient();
  const { queryKey } = query;
  const reload = () => {
    retryInBackground(client, { queryKey, exact: true });
    const list = client.getQueryCache().find({ queryKey, exact: true });
    const { pages } = client.getQueryData(queryKey) ?? {};
    if (!list || !pages) return;
    const shouldUpdatePending =
      isReadingOlder(list) && pages.some(({ items }) => items.some(isPending));
    if (!canAutoReload(list) && !shouldUpdatePending) return;
    void client.refetchQueries({ queryKey, exact: true }, { cancelRefetch: false });
  };
  useIntervalTask(RELOAD_SECONDS, reload, { waitsFirst: true });
  return usePagedList(query);
}
