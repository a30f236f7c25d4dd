import { useFuturesOrdersRetry } from '@/data/futures/orders';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

/** Displayed until the orders are loaded, with a retry button if that fails. */
export function OrdersPlaceholder() {
  const { hasFailed, retry } = useFuturesOrdersRetry();
  if (hasFailed) return <FailedState onRetry={retry} className="py-10" />;
  return <CardListSkeleton cards={1} hasButton className="py-3" />;
}
