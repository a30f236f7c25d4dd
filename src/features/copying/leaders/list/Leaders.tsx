/*
 * Shows the lead traders as a paged list with a banner and a sticky sort bar above it. The sorting
 * state drives everything: the bar replaces it, the query takes the selected field with its order,
 * and the rows receive the period. Pulling down reloads the list and then the other copy trading
 * data.
 */
import { useState } from 'react';
import { leaderListQuery } from '@/data/copying/leaders';
import { usePagedList } from '@/data/paging';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { LeadTraderBanner } from '../../leading/LeadTraderBanner';
import { useReloadCopying } from '../../useReloadCopying';
import { LeaderRow } from './LeaderRow';
import { LeaderSortBar, type LeaderSorting } from './LeaderSortBar';

/**
 * Needs an entry for each sort field, because the order of a field is looked up here as soon as it
 * is selected.
 */
const DEFAULT_SORTING: LeaderSorting = {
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

export function Leaders() {
  const [sorting, setSorting] = useState<LeaderSorting>(DEFAULT_SORTING);
  const { sort, orders, period } = sorting;
  // Only the order of the selected field goes into the query, not the whole record.
  const list = usePagedList(leaderListQuery({ sort, order: orders[sort], period }));
  const reload = useReloadCopying();
  /** Reloads the list from its first page, then everything else about copy trading. */
  const refresh = async () => {
    const isLoaded = await list.refresh();
    await reload();
    // The result tells how the list itself fared; it is held back until the other data has been
    // reloaded too.
    return isLoaded;
  };
  return (
    <PullToRefresh onRefresh={refresh}>
      <LeadTraderBanner />
      <div className="sticky top-0 z-10 bg-page">
        <LeaderSortBar value={sorting} onChange={setSorting} />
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
