import { useFailedFuturesOrders } from '@/data/futures/orders';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

/** In place of orders that nobody knows yet. */
export function AwaitedOrders() {
  const { hasFailed, retry } = useFailedFuturesOrders();
  if (hasFailed) return <FailedState onRetry={retry} className="py-10" />;
  return <CardListSkeleton cards={1} hasButton className="py-3" />;
}
