import { useQuery } from '@tanstack/react-query';
import { copyStateQuery, useCopyState, useLiveCopies } from '@/data/copying/copies';
import {
  type LeaderProfile,
  leaderProfileQuery,
  traderApplyStatus,
  useOwnLeaderProfile,
} from '@/data/copying/leaders';
import { checkFuturesAccountOpen, push, type ScreenProps, usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { LeaderPage } from '../page/LeaderPage';

/** Page of a lead trader, with a button to copy them. */
export function LeaderScreen({ uid }: ScreenProps<'/futuresCopyTraderHomeScreen'>) {
  const t = useText();
  const { close } = usePage();
  useLiveCopies();
  const profile = useQuery(leaderProfileQuery(uid));
  const leader = traderApplyStatus(profile.data ?? null) === 'isTrader' ? profile.data : null;
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={profile.data?.nickName ?? ''} />}
      footer={
        profile.data && <FollowButton profile={profile.data} isLeadTrader={leader !== null} />
      }
    >
      <LoadState
        of={profile}
        isEmpty={() => !leader}
        loading={<PageSkeleton />}
        empty={<EmptyState text={t('trade_leadsNoMore')} className="py-20" />}
      >
        {() => leader && <LeaderPage profile={leader} onEnded={() => close()} />}
      </LoadState>
    </PageFrame>
  );
}

interface FollowButtonProps {
  readonly profile: LeaderProfile;
  readonly isLeadTrader: boolean;
}

/**
 * Button that opens the user's copy of the lead trader, or the form to start one. The form isn't
 * offered to lead traders and users with a pending application, because they can't copy anybody.
 */
function FollowButton({ profile, isLeadTrader }: FollowButtonProps) {
  const t = useText();
  const { close } = usePage();
  const { uid, followers, maxFollowers } = profile;
  const isFull = maxFollowers !== null && maxFollowers > 0 && (followers ?? 0) >= maxFollowers;
  const state = useCopyState(uid);
  const { isFetched } = useQuery(copyStateQuery(uid));
  const { data: ownProfile, isError } = useOwnLeaderProfile();
  const status = traderApplyStatus(ownProfile ?? null);
  if (state && state !== 'none') {
    return (
      <Button
        label={t('trade_copyDetails')}
        onClick={async () => {
          if (await push('/futuresCopierCurrentCopyDetailsScreen', { uid })) close();
        }}
      />
    );
  }
  // If the user's own profile fails to load, offer the form anyway.
  const isOwnStatusSettled = ownProfile !== undefined || isError;
  const mayCopy = isOwnStatusSettled && (status === 'notTrader' || status === 'reject');
  if (!isLeadTrader || !mayCopy) return null;
  return (
    <Button
      label={t('trade_followNow')}
      // If the state of the copy fails to load, the button still works: the page that it opens
      // shows the error and can reload.
      loading={state === undefined && !isFetched}
      onClick={async () => {
        if (state === 'none' && isFull) return showToast(t('trade_fullPeople'));
        if (!checkFuturesAccountOpen()) return;
        if (await push('/futuresCopierEditCopyScreen', { uid })) close();
      }}
    />
  );
}
