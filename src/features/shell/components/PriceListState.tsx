import { type MarketList, type MarketType, reloadSymbols } from '@/data/markets';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/EmptyState/FailedState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';

interface PriceListStateProps {
  readonly market: MarketType;
  readonly status: MarketList['status'];
}

/** Stands where a list has no symbols to show. */
export function PriceListState({ market, status }: PriceListStateProps) {
  if (status === 'loading') return <RowListSkeleton />;
  if (status === 'failed') return <FailedState onRetry={() => reloadSymbols(market)} />;
  return <EmptyState />;
}
