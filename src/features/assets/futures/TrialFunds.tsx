import { useAmountText } from '@/data/assets/display';
import { trialFundUses } from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TrialFundCard } from '@/views/futures';

/** How the user's trial funds were used up. */
export function TrialFunds() {
  const hide = useAmountText();
  return (
    <PagedItems
      {...useLivePagedList(trialFundUses)}
      rowHeight={150}
      loading={<CardListSkeleton cards={2} />}
      renderItem={(use) => (
        <div className="px-4 pt-3">
          <TrialFundCard use={use} hide={hide} />
        </div>
      )}
    />
  );
}
