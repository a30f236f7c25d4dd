import { useState } from 'react';
import { leaderList } from '@/data/copying/leaders';
import { usePagedList } from '@/data/paging';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { StatusBanner } from '../../leading/StatusBanner';
import { useReloadCopying } from '../../useReloadCopying';
import { LeaderRow } from './LeaderRow';
import { type LeaderOrder, LeaderSortBar } from './LeaderSortBar';

const USUAL_ORDER: LeaderOrder = {
  sort: 'YIELD_RATE',
  orders: {
    YIELD_RATE: 'DESC',
    WIN_RATE: 'DESC',
    DRAWDOWN: 'DESC',
    AUM: 'DESC',
    FOLLOWER_COUNT: 'DESC',
  },
  period: 30,
};

/** Those who can be copied, the best first. */
export function Leaders() {
  const [order, setOrder] = useState<LeaderOrder>(USUAL_ORDER);
  const { sort, orders, period } = order;
  const list = usePagedList(leaderList({ sort, order: orders[sort], period }));
  const reload = useReloadCopying();
  /** The list from its beginning, then whatever else is shown. */
  const refresh = async () => {
    const isLoaded = await list.refresh();
    await reload();
    return isLoaded;
  };
  return (
    <PullToRefresh onRefresh={refresh}>
      <StatusBanner />
      <div className="sticky top-0 z-10 bg-page">
        <LeaderSortBar value={order} onChange={setOrder} />
      </div>
      <PagedItems
        {...list}
        rowHeight={170}
        loading={<CardListSkeleton className="px-4 pb-3" />}
        renderItem={(leader) => (
          <div className="px-4 pb-3">
            <LeaderRow leader={leader} period={period} />
          </div>
        )}
      />
    </PullToRefresh>
  );
}
