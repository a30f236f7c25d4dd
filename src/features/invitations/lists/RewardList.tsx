import { usePagedList } from '@/data/paging';
import { formatMilliseconds } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { rewardPages } from '../queries';
import type { Reward } from '../Reward';
import { NoFriends } from './NoFriends';
import { RecordRow } from './RecordRow';

export const RewardList = () => (
  <PagedRefreshList
    {...usePagedList(rewardPages)}
    rowHeight={64}
    loading={<RowListSkeleton />}
    empty={<NoFriends />}
    renderItem={(reward) => <RewardRow reward={reward} />}
  />
);

const DOLLARS = 'USDT';

function RewardRow({ reward }: { readonly reward: Reward }) {
  const { rewardAmount, rewardCoin, conversionAmount, sendTime, userAccountNum } = reward;
  // Two decimals of a bitcoin would be nothing.
  const places = rewardCoin === DOLLARS ? 2 : undefined;
  return (
    <RecordRow
      name={userAccountNum || '--'}
      time={formatMilliseconds(sendTime)}
      value={
        <bdi className="font-medium text-rise">
          {rewardAmount === null
            ? '--'
            : `+${formatDecimal(rewardAmount, places, { trimZeros: true })}`}{' '}
          {rewardCoin}
        </bdi>
      }
      detail={
        rewardCoin !== DOLLARS &&
        conversionAmount &&
        `≈ ${formatDecimal(conversionAmount, 2, { trimZeros: true })} ${DOLLARS}`
      }
    />
  );
}
