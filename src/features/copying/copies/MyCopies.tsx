import { useQuery } from '@tanstack/react-query';
import { copyResult } from '@/data/copying/copies';
import { ownLeaderProfile } from '@/data/copying/leaders';
import { useReloadShown } from '@/net/http';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { ApplicationCard } from '../leading/ApplicationCard';
import { CopyEarnings } from './CopyEarnings';
import { CopyTabs } from './CopyTabs';

/** All that the user copies. */
export const MyCopies = () => (
  <PullToRefresh onRefresh={useReloadShown()}>
    <LoadState compact of={useQuery(ownLeaderProfile)} isEmpty={() => false}>
      {(own) => <ApplicationCard own={own} />}
    </LoadState>
    <div className="px-4">
      <CopyEarnings of={copyResult()} />
    </div>
    <CopyTabs />
  </PullToRefresh>
);
