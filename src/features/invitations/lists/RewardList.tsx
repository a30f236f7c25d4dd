import { usePagedList } from '@/data/paging';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { rewardPages } from '../queries';
import type { Reward } from '../Reward';
import { NoFriends } from './NoFriends';

export const RewardList = () => (
  <PagedRefreshList
    {...usePagedList(rewardPages)}
    idOf={({ place }) => place}
    rowHeight={150}
    loading={<CardListSkeleton />}
    empty={<NoFriends />}
    renderItem={(reward) => <RewardCard reward={reward} />}
  />
);

const DOLLARS = 'USDT';

function RewardCard({ reward }: { readonly reward: Reward }) {
  const t = useText();
  const { rewardAmount, rewardCoin, conversionAmount, sendTime, userAccountNum } = reward;
  // Two decimals of a bitcoin would be nothing.
  const places = rewardCoin === DOLLARS ? 2 : undefined;
  return (
    <div className="px-4 pt-2">
      <Card className="space-y-2.5 p-4">
        <LabelFigure label={t('mine_inviteRewardTime')} value={formatDate(sendTime)} />
        <LabelFigure wraps label={t('mine_inviteRegisterAccount')} value={userAccountNum} />
        <LabelFigure
          label={t('mine_inviteRewardAmount1')}
          value={`${formatDecimal(rewardAmount, places, { trimZeros: true })} ${rewardCoin}`}
          valueClassName="text-rise"
        />
        <LabelFigure
          label={t('mine_inviteUsdtValuation')}
          value={
            conversionAmount &&
            `${formatDecimal(conversionAmount, 2, { trimZeros: true })} ${DOLLARS}`
          }
        />
      </Card>
    </div>
  );
}
