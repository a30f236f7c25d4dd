import { useFuturesPositions } from '@/data/futuresAccount';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';

export function PositionList() {
  const positions = useFuturesPositions();
  return <EmptyState className="py-12" text={String(positions?.length)} />;
}
