import { useQueryClient } from '@tanstack/react-query';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { AT_REST, goneOn, isAtRest } from './isAtRest';
import type { PagedQuery } from './pagedQuery';
import { isAtOlder } from './useOpened';

const SECONDS = 3;

/**
 * Whoever is back at the beginning of a long list wants what is new. With its first pages it is at rest again, and
 * kept up to date like any other.
 */
export function useBeginning<Item extends object>(query: PagedQuery<Item>) {
  const client = useQueryClient();
  const beginAnew = async () => {
    const { select: _, queryKey, ...asked } = query;
    const list = client.getQueryCache().find({ queryKey, exact: true });
    if (!list) return;
    // What is on its way would bring the older pages back.
    const isWanted = () => list.state.fetchStatus === 'idle' && !isAtRest(list) && !isAtOlder(list);
    if (!isWanted()) return;
    const read = client.getQueryData(queryKey);
    // Asked for aside: without an answer, and on a slow line, he can go on in what was there.
    const aside = { queryKey: ['beginning', ...queryKey], gcTime: 0, retry: false };
    const latest = await client
      .infiniteQuery({ ...asked, ...aside, pages: AT_REST })
      .catch(() => null);
    // What has come meanwhile is newer.
    if (!latest || client.getQueryData(queryKey) !== read || !isWanted()) return;
    goneOn.delete(list);
    client.setQueryData(queryKey, latest);
  };
  useIntervalTask(SECONDS, () => void beginAnew());
}
