import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { canAutoReload, INITIAL_PAGES, scrolledLists } from './canAutoReload';
import type { PagedQuery } from './pagedQuery';
import { isReadingOlder } from './useResetOnReopen';

const CHECK_SECONDS = 3;

/**
 * Reloads the first pages of a long list when the user has scrolled back to the top, where they
 * expect new records. After that, `canAutoReload` returns true again, and the list is kept up to
 * date like any other.
 */
export function useReloadAtTop<Item extends object>(query: PagedQuery<Item>) {
  const client = useQueryClient();
  const reloadFirstPages = async () => {
    const { select: _, queryKey, ...options } = query;
    const list = client.getQueryCache().find({ queryKey, exact: true });
    if (!list) return;
    // A request in flight would restore the older pages. If `canAutoReload` returns true, the list
    // is already kept up to date.
    const shouldReload = () =>
      list.state.fetchStatus === 'idle' && !canAutoReload(list) && !isReadingOlder(list);
    if (!shouldReload()) return;
    const dataBefore = client.getQueryData(queryKey);
    // Uses a separate query, so that the user can go on reading the old list if this one is slow or
    // fails.
    const separateQuery = { queryKey: ['beginning', ...queryKey], gcTime: 0, retry: false };
    const latest = await client
      .infiniteQuery({ ...options, ...separateQuery, pages: INITIAL_PAGES })
      .catch(() => null);
    // The list has changed since, and is newer than this response.
    if (!latest || client.getQueryData(queryKey) !== dataBefore || !shouldReload()) return;
    scrolledLists.delete(list);
    client.setQueryData(queryKey, latest);
  };
  useIntervalTask(CHECK_SECONDS, () => void reloadFirstPages());
}
