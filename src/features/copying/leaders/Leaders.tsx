/*
 * Shows a paged list of lead traders under a sticky sort bar. The order is the only state held
 * here: the bar replaces it as a whole, the list query is built from it, and its period is also
 * handed to each row.
 */
import { useState } from 'react';
import { leaderList } from '@/data/copying/leaders';
import { usePagedList } from '@/data/paging';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { LeaderRow } from './LeaderRow';
import { type LeaderOrder, LeaderSortBar } from './LeaderSortBar';

/** Those who can be copied, the best first. */
export function Leaders() {
  const [order, setOrder] = useState<LeaderOrder>({
    sort: 'YIELD_RATE',
    order: 'DESC',
    period: 30,
  });
  // Built anew on each render, so a changed sort, direction or period reaches the query without an
  // effect.
  const list = usePagedList(leaderList(order));
  return (
    <PullToRefresh onRefresh={list.refresh}>
      <div className="sticky top-0 z-10 bg-page">
        <LeaderSortBar value={order} onChange={setOrder} />
      </div>
      <PagedItems
        {...list}
        idOf={({ uid }) => uid}
        rowHeight={170}
        loading={<CardListSkeleton />}
        renderItem={(leader) => (
          <div className="px-4 pt-3">
            <LeaderRow leader={leader} period={order.period} />
          </div>
        )}
      />
    </PullToRefresh>
  );
}
