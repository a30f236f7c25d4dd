import { type MarketListQuery, reloadSymbols, useMarketList } from '@/data/markets';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/EmptyState/FailedState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { PriceRow } from './PriceRow';

interface PriceListProps {
  readonly query: MarketListQuery;
  readonly onChoose: (symbol: string) => void;
}

export function PriceList({ query, onChoose }: PriceListProps) {
  const { status, symbols } = useMarketList(query);
  if (status === 'loading') return <RowListSkeleton rows={query.limit ?? 10} />;
  if (status === 'failed') return <FailedState onRetry={() => reloadSymbols(query.market)} />;
  if (symbols.length === 0) return <EmptyState />;
  return symbols.map((symbol) => (
    <PriceRow key={symbol} market={query.market} symbol={symbol} onClick={() => onChoose(symbol)} />
  ));
}
