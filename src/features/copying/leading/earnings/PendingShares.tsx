import { useQuery } from '@tanstack/react-query';
import { pendingSharesQuery, pendingTotalQuery } from '@/data/copying/leading';
import { usePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { signedValueProps } from '../../figures/signedValueProps';
import { FollowerShareRow } from './FollowerShareRow';

/** Profit shares that will be paid at the end of the day. Losses until then reduce them. */
export function PendingShares() {
  const t = useText();
  const list = usePagedList(pendingSharesQuery);
  const total = useQuery(pendingTotalQuery).data;
  return (
    <>
      {total !== undefined && list.items.length > 0 && (
        <div className="px-4 pt-3">
          <LabelledValue
            size="large"
            label={`${t('trade_pendingTotal')} (USDT)`}
            {...signedValueProps(total, { decimals: 6 })}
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
