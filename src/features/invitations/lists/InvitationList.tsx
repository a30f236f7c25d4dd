import { usePagedList } from '@/data/paging';
import { formatEpochMs } from '@/lib/dates';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { type Invitation, invitationsQuery } from '../queries';
import { NoFriends } from './NoFriends';
import { RecordRow } from './RecordRow';

export const InvitationList = () => (
  <PagedRefreshList
    {...usePagedList(invitationsQuery)}
    rowHeight={80}
    loading={<RowListSkeleton />}
    empty={<NoFriends />}
    renderItem={(invitation) => <InvitationRow invitation={invitation} />}
  />
);

function InvitationRow({ invitation }: { readonly invitation: Invitation }) {
  const t = useText();
  const ownId = useUser()?.id;
  const { levelOneInvitationUid: inviter, levelOneInvitationAccount, ...friend } = invitation;
  const inviterId = `UID ${inviter}`;
  return (
    <RecordRow
      name={friend.levelZeroRegisterAccount || friend.levelZeroRegisterUid}
      detail={`UID ${friend.levelZeroRegisterUid}`}
      time={formatEpochMs(friend.registerTime)}
      value={<span className="text-12 text-secondary">{friend.levelStr}</span>}
    >
      {/* For friends of friends, shows who invited them. */}
      {inviter && inviter !== String(ownId) && (
        <span className="wrap-anywhere block">
          {t('mine_invitedBy', {
            name: levelOneInvitationAccount
              ? `${levelOneInvitationAccount} (${inviterId})`
              : inviterId,
          })}
        </span>
      )}
    </RecordRow>
  );
}
