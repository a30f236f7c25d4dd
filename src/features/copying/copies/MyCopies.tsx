import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { useReloadCopying } from '../useReloadCopying';
import { CopyEarnings } from './CopyEarnings';
import { CopyTabs } from './CopyTabs';

/** All that the user copies. */
export const MyCopies = () => (
  <PullToRefresh onRefresh={useReloadCopying()}>
    <div className="px-4">
      <CopyEarnings />
    </div>
    <CopyTabs />
  </PullToRefresh>
);
