import { usePagedList } from '@/data/paging';
import { formatEpochMs } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import type { InvitationReward } from '../InvitationReward';
import { invitationRewardsQuery } from '../queries';
import { NoFriends } from './NoFriends';
import { RecordRow } from './RecordRow';

export const RewardList = () => (
  <PagedRefreshList
    {...usePagedList(invitationRewardsQuery)}
    rowHeight={64}
    loading={<RowListSkeleton />}
    empty={<NoFriends />}
    renderItem={(reward) => <RewardRow reward={reward} />}
  />
);

const USDT = 'USDT';

function RewardRow({ reward }: { readonly reward: InvitationReward }) {
  const { rewardAmount, rewardCoin, conversionAmount, sendTime, userAccountNum } = reward;
  // USDT is rounded to two decimals. In coins like BTC, that would turn most rewards into 0.
  const decimals = rewardCoin === USDT ? 2 : undefined;
  return (
    <RecordRow
      name={userAccountNum || '--'}
      time={formatEpochMs(sendTime)}
      value={
        <bdi className="font-medium text-rise">
          {rewardAmount === null
            ? '--'
            : `+${formatDecimal(rewardAmount, decimals, { trimZeros: true })}`}{' '}
          {rewardCoin}
        </bdi>
      }
      detail={
        rewardCoin !== USDT &&
        conversionAmount &&
        `≈ ${formatDecimal(conversionAmount, 2, { trimZeros: true })} ${USDT}`
      }
    />
  );
}
