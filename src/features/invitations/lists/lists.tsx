import { usePagedList } from '@/data/paging';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { type Invitation, invitationId, invitationPages, rewardPages } from '../queries';
import type { Reward } from '../Reward';

const NoFriends = () => (
  <EmptyState text={useText()('mine_inviteNoDataTip')} className="px-4 py-16" />
);

export const InvitationList = () => (
  <PagedRefreshList
    {...usePagedList(invitationPages)}
    idOf={invitationId}
    rowHeight={212}
    loading={<CardListSkeleton />}
    empty={<NoFriends />}
    renderItem={(invitation) => <InvitationCard invitation={invitation} />}
  />
);

function InvitationCard({ invitation }: { readonly invitation: Invitation }) {
  const t = useText();
  const figures = [
    ['mine_inviteInviteUser', invitation.levelZeroRegisterUid],
    ['mine_inviteInviteUserAccount', invitation.levelZeroRegisterAccount],
    ['mine_type', invitation.levelStr],
    ['mine_inviteInviteUserUid', invitation.levelOneInvitationUid],
    ['mine_inviteInviteUserUidAccount', invitation.levelOneInvitationAccount],
    ['mine_inviteInviteUserRegisterTime', formatDate(invitation.registerTime)],
  ] as const;
  return (
    <div className="px-4 pt-2">
      <Card className="space-y-2.5 p-4">
        {figures.map(([label, value]) => (
          <LabelFigure key={label} wraps label={t(label)} value={value} />
        ))}
      </Card>
    </div>
  );
}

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
