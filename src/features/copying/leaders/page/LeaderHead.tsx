import { useQuery } from '@tanstack/react-query';
import { endingKey, useCopyState } from '@/data/copying/copies';
import { type LeaderProfile, leaderProfile, traderApplyStatus } from '@/data/copying/leaders';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { CopyNotice } from '../../copies/CopyNotice';
import { useCopyActions } from '../../copies/useCopyActions';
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

function EndButton({ uid, onEnded }: { readonly uid: string; readonly onEnded: () => void }) {
  const t = useText();
  const { end } = useCopyActions(uid);
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('trade_unfollow')}
      loading={useIsSending(endingKey(uid))}
      onClick={async () => {
        if (await end()) onEnded();
      }}
    />
  );
}
