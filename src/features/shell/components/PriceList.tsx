import { type MarketType, reloadSymbols, useMarketList } from '@/data/markets';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { MarketRow, marketRowSize } from '@/views/market';

interface PriceListProps {
  readonly market: MarketType;
  readonly onChoose: (symbol: string) => void;
}

/** Everything that is traded on a market. */
export function PriceList({ market, onChoose }: PriceListProps) {
  const { status, symbols } = useMarketList({ market });
  return (
    <LoadState
      of={{ status, items: symbols, refresh: () => reloadSymbols(market) }}
      loading={<RowListSkeleton />}
    >
      {(listed) => (
        <VirtualList
          items={listed}
          idOf={(symbol) => symbol}
          {...marketRowSize}
          renderItem={(symbol) => (
            <MarketRow market={market} symbol={symbol} onClick={() => onChoose(symbol)} />
          )}
        />
      )}
    </LoadState>
  );
}
