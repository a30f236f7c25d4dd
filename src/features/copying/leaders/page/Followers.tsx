/*
 * Decides whether the followers of a lead trader may be displayed, then lists them page by page.
 * The profile's setting and the ownership of the profile lead to the list, a skeleton or a notice.
 * On the user's own profile, rows also get a button to remove the follower, and removed followers
 * are left out of the loaded items.
 */
import { EyeOff } from 'lucide-react';
import { type LeaderProfile, leaderFollowersQuery } from '@/data/copying/leaders';
import { usePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { RemoveFollowerButton } from '../../leading/RemoveFollowerButton';
import { useRemainingFollowers } from '../../leading/removedFollowers';
import { FollowerCard } from './FollowerCard';

interface FollowersProps {
  readonly profile: LeaderProfile;
  /** Undefined until it is known. */
  readonly isOwn: boolean | undefined;
}

/** Followers of a lead trader. Other users see a notice instead if the lead trader hides them. */
export function Followers({ profile, isOwn }: FollowersProps) {
  const t = useText();
  // If the followers are public, the list needn't wait until it is known whose profile this is.
  if (profile.enableFollowers || isOwn) {
    // Comparing with true turns undefined into false, so the buttons to remove followers appear
    // only once ownership is confirmed.
    return <FollowerList uid={profile.uid} isOwn={isOwn === true} />;
  }
  // Shows the skeleton instead of the notice, which would be wrong for the owner and would flash
  // up before their list.
  if (isOwn === undefined) return <CardListSkeleton />;
  return (
    <p className="flex items-center justify-center gap-2 px-4 py-16 text-14 text-tertiary">
      <Icon icon={EyeOff} size={16} />
      {t('trade_contentCannotSeeByLeader')}
    </p>
  );
}

interface FollowerListProps {
  readonly uid: string;
  /** Whether these are the followers of the signed-in user. */
  readonly isOwn: boolean;
}

function FollowerList({ uid, isOwn }: FollowerListProps) {
  // The items prop below has to stay after the spread of this list, because the later prop wins;
  // otherwise removed followers would be displayed again. A follower without a uid gets no button
  // to remove them.
  const list = usePagedList(leaderFollowersQuery(uid));
  return (
    <PagedItems
      {...list}
      items={useRemainingFollowers(uid, list.items)}
      rowHeight={120}
      ignoresTapsOnMovedRows={isOwn}
      loading={<CardListSkeleton />}
      renderItem={(follower, rank) => (
        <div className="px-4 pt-3">
          <FollowerCard
            follower={follower}
            rank={rank}
            action={
              isOwn && follower.uid && <RemoveFollowerButton leaderUid={uid} follower={follower} />
            }
          />
        </div>
      )}
    />
  );
}
