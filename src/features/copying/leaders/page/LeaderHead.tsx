import { useQuery } from '@tanstack/react-query';
import { useCopyState } from '@/data/copying/copies';
import { type LeaderProfile, leaderProfile, traderApplyStatus } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { CopyNotice } from '../../copies/CopyNotice';
import { EndButton } from '../../copies/EndButton';
import { LeaderProfileCard } from '../LeaderProfileCard';

interface LeaderHeadProps {
  readonly uid: string;
  /** Whether the user copies him, as far as the page knows: his profile may know better. */
  readonly isCopied?: boolean;
  readonly onEnded: () => void;
}

/**
 * A lead trader above all that concerns him, and the way out of copying him. That stays open where
 * his profile can't be had.
 */
export function LeaderHead({ uid, isCopied, onEnded }: LeaderHeadProps) {
  const t = useText();
  const { data: profile, isError } = useQuery(leaderProfile(uid));
  const state = useCopyState(uid);
  const canEnd = isCopied !== false && (state ? state !== 'none' : isCopied);
  const action = canEnd && <EndButton uid={uid} onEnded={onEnded} />;
  if (profile === undefined && !isError) {
    return (
      <div className="flex items-start gap-3 py-2">
        <SkeletonBlock className="h-24 min-w-0 flex-1" />
        {action}
      </div>
    );
  }
  return (
    <>
      {!leads(profile) && (
        <div className="flex items-center gap-3 py-2">
          <div className="min-w-0 flex-1">
            <TipsBar>
              {t(profile === undefined ? 'trade_leaderUnknown' : 'trade_leadsNoMore')}
            </TipsBar>
          </div>
          {!profile && action}
        </div>
      )}
      {profile && <LeaderProfileCard profile={profile} action={action} isCopied={canEnd} />}
      {profile && leads(profile) && (canEnd || isCopied === undefined) && (
        <CopyNotice profile={profile} />
      )}
    </>
  );
}

const leads = (profile: LeaderProfile | null | undefined) =>
  traderApplyStatus(profile ?? null) === 'isTrader';
