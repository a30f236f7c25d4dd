import { useQuery } from '@tanstack/react-query';
import { Activity } from 'react';
import { useLiveCopies } from '@/data/copying/copies';
import { ownLeaderProfile, traderApplyStatus } from '@/data/copying/leaders';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import { MyCopies } from './copies/MyCopies';
import { type CopyingPart, useCopyingPart } from './copyingPart';
import { Leaders } from './leaders/list/Leaders';
import { OwnLeaderPage } from './leading/OwnLeaderPage';

/** Both sides of copy trading; the one that isn't seen stays as it was left. */
export function CopyTrading() {
  useLiveCopies();
  const part = useCopyingPart();
  const modeOf = (one: CopyingPart) => (one === part ? 'visible' : 'hidden');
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

/** Who leads sees himself; everybody else what he copies, also where nobody knows whether he leads. */
function Mine() {
  const { data: own, errorUpdateCount } = useQuery(ownLeaderProfile);
  if (own === undefined && errorUpdateCount === 0) return <PageSkeleton />;
  const leads = own && traderApplyStatus(own) === 'isTrader';
  return leads ? <OwnLeaderPage own={own} /> : <MyCopies />;
}
