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
  const leader = useQuery(leaderProfile(uid));
  const asked = useQuery(copyState(uid));
  const state = useCopyState(uid);
  const isCopied = state !== undefined && state !== 'none';
  const copy = useQuery({ ...copySettings(uid), enabled: isCopied });
  const hasEnded = useHasEnded(uid);
  const { data: profile } = leader;
  const symbols = useLeaderSymbols(profile);
  const canCopy = profile && !hasEnded && (isCopied || traderApplyStatus(profile) === 'isTrader');
  // What isn't known yet would be wiped, begun anew or taken for "all" by whoever confirms too early.
  const settings = isCopied ? copy.data : null;
  if (canCopy && symbols && state && (settings || !isCopied)) {
    return <CopyForm profile={profile} symbols={symbols} settings={settings ?? null} />;
  }
  const isOver = profile !== undefined && state !== undefined && !canCopy;
  const failed = [leader, asked, copy].find(({ error }) => error);
  return (
    <PageFrame bar={<NavigationBar title={t('trade_smartCopy')} />}>
      {isOver && (
        <EmptyState
          text={t(hasEnded ? 'trade_copyHasEnded' : 'trade_leadsNoMore')}
          className="py-20"
        />
      )}
      {!isOver &&
        (failed ? (
          <FailedState onRetry={() => failed.refetch()} className="py-20" />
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
