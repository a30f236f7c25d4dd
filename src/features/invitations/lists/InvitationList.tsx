import { usePagedList } from '@/data/paging';
import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { type Invitation, invitationId, invitationPages } from '../queries';
import { NoFriends } from './NoFriends';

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
