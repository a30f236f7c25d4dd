import { useAmountMask } from '@/data/assets/display';
import { couponUsesQuery } from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TrialFundCard } from '@/views/futures';

/** Records of how the user's trial funds were used. */
export function TrialFunds() {
  const maskAmount = useAmountMask();
  return (
    <PagedItems
      {...useLivePagedList(couponUsesQuery)}
      rowHeight={150}
      loading={<CardListSkeleton cards={2} />}
      renderItem={(use) => (
        <div className="px-4 pt-3">
          <TrialFundCard use={use} maskAmount={maskAmount} />
        </div>
      )}
    />
  );
}
