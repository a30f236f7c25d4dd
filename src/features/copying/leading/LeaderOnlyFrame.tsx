import type { ReactNode } from 'react';
import { useLiveCopies } from '@/data/copying/copies';
import { type LeaderProfile, traderApplyStatus, useOwnLeaderProfile } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';

interface LeaderOnlyFrameProps {
  readonly title: string;
  readonly footer?: (ownProfile: LeaderProfile) => ReactNode;
  readonly children: (ownProfile: LeaderProfile) => ReactNode;
}

/** Frame for pages that only lead traders can use. Other users see a notice instead. */
export function LeaderOnlyFrame({ title, footer, children }: LeaderOnlyFrameProps) {
  const t = useText();
  useLiveCopies();
  const profile = useOwnLeaderProfile();
  const ownProfile = traderApplyStatus(profile.data ?? null) === 'isTrader' ? profile.data : null;
  return (
    <PageFrame bar={<NavigationBar title={title} />} footer={ownProfile && footer?.(ownProfile)}>
      <LoadState
        of={profile}
        isEmpty={() => !ownProfile}
        loading={<PageSkeleton />}
        empty={<EmptyState text={t('trade_leadNoMore')} className="py-20" />}
      >
        {() => ownProfile && children(ownProfile)}
      </LoadState>
    </PageFrame>
  );
}
