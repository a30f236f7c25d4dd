import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { copySettings, copyState, useCopyState, useLiveCopies } from '@/data/copying/copies';
import { leaderProfile, traderApplyStatus } from '@/data/copying/leaders';
import type { PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { useLeaderSymbols } from '../../leaders/useLeaderSymbols';
import { CopyForm } from '../form/CopyForm';

/** Begins to copy a lead trader, or changes on which terms he is copied. */
export function FollowScreen({ uid }: PageArguments<'/futuresCopierEditCopyScreen'>) {
  const t = useText();
  useLiveCopies();
  const { data: profile, error, refetch } = useQuery(leaderProfile(uid));
  const state = useCopyState(uid);
  const isCopied = state !== undefined && state !== 'none';
  const hasEnded = useHasEnded(uid);
  const copy = useQuery({ ...copySettings(uid), enabled: isCopied });
  const symbols = useLeaderSymbols(profile);
  const settings = isCopied ? copy.data : null;
  const canCopy = profile && !hasEnded && (isCopied || traderApplyStatus(profile) === 'isTrader');
  // What isn't known yet would be wiped or taken for "all" by whoever confirms too early.
  if (canCopy && symbols && settings !== undefined) {
    return <CopyForm profile={profile} symbols={symbols} settings={settings} />;
  }
  const failure = error ?? copy.error;
  return (
    <PageFrame bar={<NavigationBar title={t('trade_smartCopy')} />}>
      {profile !== undefined && !canCopy && (
        <EmptyState
          text={t(hasEnded ? 'trade_copyHasEnded' : 'trade_leadsNoMore')}
          className="py-20"
        />
      )}
      {(profile === undefined || canCopy) &&
        (failure ? (
          <FailedState onRetry={() => (error ? refetch() : copy.refetch())} className="py-20" />
        ) : (
          <PageSkeleton />
        ))}
    </PageFrame>
  );
}

/** Whoever changes a copy that ends meanwhile doesn't find himself beginning a new one. */
function useHasEnded(uid: string): boolean {
  const { data: state, isFetchedAfterMount } = useQuery(copyState(uid));
  const [wasCopied, setWasCopied] = useState(false);
  if (!wasCopied && isFetchedAfterMount && state && state !== 'none') setWasCopied(true);
  return wasCopied && state === 'none';
}
