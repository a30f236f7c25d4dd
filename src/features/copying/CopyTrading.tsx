import { useQuery } from '@tanstack/react-query';
import { Activity } from 'react';
import { useLiveCopies } from '@/data/copying/copies';
import { ownLeaderProfileQuery, traderApplyStatus } from '@/data/copying/leaders';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { MyCopies } from './copies/MyCopies';
import { type CopyTradingTab, useCopyTradingTab } from './copyTradingTab';
import { Leaders } from './leaders/list/Leaders';
import { OwnLeaderPage } from './leading/OwnLeaderPage';

/**
 * Shows either the list of lead traders or the user's own section. The hidden one keeps its state.
 */
export function CopyTrading() {
  useLiveCopies();
  const selectedTab = useCopyTradingTab();
  const modeOf = (tab: CopyTradingTab) => (tab === selectedTab ? 'visible' : 'hidden');
  return (
    <>
      <Activity mode={modeOf('home')}>
        <Leaders />
      </Activity>
      <Activity mode={modeOf('mine')}>
        <Mine />
      </Activity>
    </>
  );
}

/**
 * Shows lead traders their own profile, and all other users their copies. If the profile can't be
 * loaded, shows the copies.
 */
function Mine() {
  const { data: ownProfile, errorUpdateCount } = useQuery(ownLeaderProfileQuery);
  if (ownProfile === undefined && errorUpdateCount === 0) return <PageSkeleton />;
  const isLeadTrader = ownProfile && traderApplyStatus(ownProfile) === 'isTrader';
  return isLeadTrader ? <OwnLeaderPage ownProfile={ownProfile} /> : <MyCopies />;
}
