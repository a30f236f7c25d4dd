import { useQuery } from '@tanstack/react-query';
import { pendingShares, pendingTotal } from '@/data/copying/leading';
import { usePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { signed } from '../../figures/signed';
import { FollowerShareRow } from './FollowerShareRow';

/** What is paid at the end of the day, unless it is lost again before. */
export function PendingShares() {
  const t = useText();
  const list = usePagedList(pendingShares);
  const total = useQuery(pendingTotal).data;
  return (
    <>
      {total !== undefined && list.items.length > 0 && (
        <div className="px-4 pt-3">
          <LabelFigure
            size="large"
            label={`${t('trade_pendingTotal')} (USDT)`}
            {...signed(total, { places: 6 })}
          />
        </div>
      )}
      <PagedItems
        {...list}
        rowHeight={56}
        loading={<RowListSkeleton />}
        renderItem={(share, rank) => <FollowerShareRow share={share} rank={rank} />}
      />
    </>
  );
}
