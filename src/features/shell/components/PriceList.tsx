import { type MarketType, useMarketList } from '@/data/markets';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { MarketRow, marketRowSize } from '@/views/market';
import { PriceListState } from './PriceListState';

interface PriceListProps {
  readonly market: MarketType;
  readonly onChoose: (symbol: string) => void;
}

/** Everything that is traded on a market. */
export function PriceList({ market, onChoose }: PriceListProps) {
  const { status, symbols } = useMarketList({ market });
  if (symbols.length === 0) return <PriceListState market={market} status={status} />;
  return (
    <VirtualList
      items={symbols}
      idOf={(symbol) => symbol}
      {...marketRowSize}
      renderItem={(symbol) => (
        <MarketRow market={market} symbol={symbol} onClick={() => onChoose(symbol)} />
      )}
    />
  );
}
