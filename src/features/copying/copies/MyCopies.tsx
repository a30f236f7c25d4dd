import { useQuery } from '@tanstack/react-query';
import { copyResultQuery } from '@/data/copying/copies';
import { ownLeaderProfileQuery } from '@/data/copying/leaders';
import { useReloadVisibleData } from '@/net/http';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { ApplicationCard } from '../leading/ApplicationCard';
import { CopyEarnings } from './CopyEarnings';
import { CopyTabs } from './CopyTabs';

export const MyCopies = () => (
  <PullToRefresh onRefresh={useReloadVisibleData()}>
    <LoadState compact of={useQuery(ownLeaderProfileQuery)} isEmpty={() => false}>
      {(ownProfile) => <ApplicationCard ownProfile={ownProfile} />}
    </LoadState>
    <div className="px-4">
      <CopyEarnings of={copyResultQuery()} />
    </div>
    <CopyTabs />
  </PullToRefresh>
);
