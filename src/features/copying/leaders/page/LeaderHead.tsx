import { useQuery } from '@tanstack/react-query';
import { useCopyState } from '@/data/copying/copies';
import { type LeaderProfile, leaderProfileQuery, traderApplyStatus } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { CopyNotice } from '../../copies/CopyNotice';
import { EndCopyButton } from '../../copies/EndCopyButton';
import { LeaderProfileCard } from '../LeaderProfileCard';

interface LeaderHeadProps {
  readonly uid: string;
  /**
   * True on pages about a running copy, false on pages about ended ones, otherwise not set. If it
   * is true but the copy has ended meanwhile, the loaded state of the copy counts.
   */
  readonly isCopied?: boolean;
  readonly onEnded: () => void;
}

/**
 * Profile of a lead trader at the top of a page, with a button to end the copy. The button is also
 * available if the profile fails to load.
 */
export function LeaderHead({ uid, isCopied, onEnded }: LeaderHeadProps) {
  const t = useText();
  const { data: profile, isError } = useQuery(leaderProfileQuery(uid));
  const state = useCopyState(uid);
  const canEnd = isCopied !== false && (state ? state !== 'none' : isCopied);
  const action = canEnd && <EndCopyButton uid={uid} onEnded={onEnded} />;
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
      {!isLeadTrader(profile) && (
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
      {profile && isLeadTrader(profile) && (canEnd || isCopied === undefined) && (
        <CopyNotice profile={profile} />
      )}
    </>
  );
}

const isLeadTrader = (profile: LeaderProfile | null | undefined) =>
  traderApplyStatus(profile ?? null) === 'isTrader';
