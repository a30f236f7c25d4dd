import { type ReactNode, use } from 'react';
import { type MarketList, type MarketType, reloadSymbols } from '@/data/markets';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { OffersTrading } from '../picker/OffersTrading';
import { MarketRow, marketRowSize } from '../rows/MarketRow';
import { SortHeader } from './SortHeader';

interface SymbolListProps {
  readonly market: MarketType;
  readonly list: MarketList;
  /** Under which the order of the list is kept. */
  readonly listKey: string;
  readonly onChoose: (symbol: string) => void;
  /** For a list that isn't just a part of the market. */
  readonly onRefresh?: () => Promise<boolean>;
  /** Scrolls away with the rows, under the titles of the columns. */
  readonly above?: ReactNode;
}

/** The symbols of one market to choose from. It fills the height it is given and scrolls by itself. */
export function SymbolList({
  market,
  list,
  listKey,
  onChoose,
  onRefresh = () => reloadSymbols(market),
  above,
}: SymbolListProps) {
  const { status, symbols } = list;
  const offersTrading = use(OffersTrading);
  return (
    <PullToRefresh onRefresh={onRefresh}>
      {above}
      <div className="sticky top-0 z-1 bg-surface">
        <SortHeader listKey={listKey} />
      </div>
      <LoadState of={{ status, items: symbols, refresh: onRefresh }} loading={<RowListSkeleton />}>
        {() => (
          <VirtualList
            items={symbols}
            idOf={(symbol) => symbol}
            {...marketRowSize}
            movesRows
            renderItem={(symbol) => (
              <MarketRow
                compact
                offersTrading={offersTrading}
                market={market}
                symbol={symbol}
                onClick={() => onChoose(symbol)}
              />
            )}
          />
        )}
      </LoadState>
    </PullToRefresh>
  );
}
