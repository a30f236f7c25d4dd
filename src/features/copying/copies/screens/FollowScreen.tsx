import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { copySettings, copyState, useLiveCopies } from '@/data/copying/copies';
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
  const changesCopy = useChangesCopy(uid);
  const copy = useQuery({ ...copySettings(uid), enabled: changesCopy === true });
  const hasEnded = changesCopy === true && asked.data === 'none';
  const { data: profile } = leader;
  // What isn't known yet would be wiped, begun anew or taken for "all" by whoever confirms too early.
  const settings = changesCopy ? copy.data : null;
  const symbols = useLeaderSymbols(profile);
  const canCopy =
    profile && !hasEnded && (changesCopy || traderApplyStatus(profile) === 'isTrader');
  if (canCopy && symbols && changesCopy !== undefined && (settings || !changesCopy)) {
    return <CopyForm profile={profile} symbols={symbols} settings={settings ?? null} />;
  }
  const isOver = profile !== undefined && changesCopy !== undefined && !canCopy;
  // Terms that the exchange doesn't tell can't be changed.
  const isUntold = changesCopy && settings === null;
  const failed = isUntold ? copy : [leader, asked, copy].find(({ error }) => error);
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

/**
 * Whether there is a copy to change is settled when the page opens: no other form takes the place of the
 * one in which somebody types. What the user has done since it was asked has to be asked anew.
 */
function useChangesCopy(uid: string): boolean | undefined {
  const client = useQueryClient();
  const query = copyState(uid);
  const { data: state, isFetchedAfterMount } = useQuery(query);
  const [opened, setOpened] = useState(() => {
    const known = client.getQueryState(query.queryKey);
    return known?.isInvalidated ? undefined : known?.data;
  });
  if (opened === undefined && isFetchedAfterMount && state) setOpened(state);
  return opened && opened !== 'none';
}
