import { copyResult } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { ApplicationCard } from '../leading/ApplicationCard';
import { useReloadCopying } from '../useReloadCopying';
import { CopyEarnings } from './CopyEarnings';
import { CopyTabs } from './CopyTabs';

interface MyCopiesProps {
  /** Null for who has never asked to lead others. */
  readonly own: LeaderProfile | null;
}

/** All that the user copies. */
export const MyCopies = ({ own }: MyCopiesProps) => (
  <PullToRefresh onRefresh={useReloadCopying()}>
    <ApplicationCard own={own} />
    <div className="px-4">
      <CopyEarnings of={copyResult()} />
    </div>
    <CopyTabs />
  </PullToRefresh>
);
