import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { copySettingsQuery, copyStateQuery, useLiveCopies } from '@/data/copying/copies';
import { leaderProfileQuery, traderApplyStatus } from '@/data/copying/leaders';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { useLeaderSymbols } from '../../leaders/useLeaderSymbols';
import { CopyForm } from '../form/CopyForm';

/** Page to start copying a lead trader, or to change an existing copy. */
export function CopyFormScreen({ uid }: ScreenProps<'/futuresCopierEditCopyScreen'>) {
  const t = useText();
  useLiveCopies();
  const leader = useQuery(leaderProfileQuery(uid));
  const copyState = useQuery(copyStateQuery(uid));
  const isExistingCopy = useIsExistingCopy(uid);
  const copySettings = useQuery({ ...copySettingsQuery(uid), enabled: isExistingCopy === true });
  const hasEnded = isExistingCopy === true && copyState.data === 'none';
  const { data: profile } = leader;
  // The form is shown only when all of this is loaded. Confirming it earlier could delete settings,
  // start a second copy, or copy all contracts.
  const settings = isExistingCopy ? copySettings.data : null;
  const symbols = useLeaderSymbols(profile);
  const canCopy =
    profile && !hasEnded && (isExistingCopy || traderApplyStatus(profile) === 'isTrader');
  if (canCopy && symbols && isExistingCopy !== undefined && (settings || !isExistingCopy)) {
    return <CopyForm profile={profile} symbols={symbols} settings={settings ?? null} />;
  }
  const isUnavailable = profile !== undefined && isExistingCopy !== undefined && !canCopy;
  // The exchange has sent no settings for this copy, so there is nothing to edit yet.
  const lacksSettings = isExistingCopy && settings === null;
  const failedQuery = lacksSettings
    ? copySettings
    : [leader, copyState, copySettings].find(({ error }) => error);
  return (
    <PageFrame bar={<NavigationBar title={t('trade_smartCopy')} />}>
      {isUnavailable && (
        <EmptyState
          text={t(hasEnded ? 'trade_copyHasEnded' : 'trade_leadsNoMore')}
          className="py-20"
        />
      )}
      {!isUnavailable &&
        (failedQuery ? (
          <FailedState onRetry={() => failedQuery.refetch()} className="py-20" />
        ) : (
          <PageSkeleton />
        ))}
    </PageFrame>
  );
}

/**
 * Returns whether the page is for an existing copy; undefined until this is known. Decided once,
 * when the page opens, so that the form isn't replaced while the user is typing. Ignores a cached
 * state if the user has changed something since it was loaded.
 */
function useIsExistingCopy(uid: string): boolean | undefined {
  const client = useQueryClient();
  const query = copyStateQuery(uid);
  const { data: state, isFetchedAfterMount } = useQuery(query);
  const [initialState, setInitialState] = useState(() => {
    const cached = client.getQueryState(query.queryKey);
    return cached?.isInvalidated ? undefined : cached?.data;
  });
  if (initialState === undefined && isFetchedAfterMount && state) setInitialState(state);
  return initialState && initialState !== 'none';
}
