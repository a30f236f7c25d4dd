import { type ReactNode, use } from 'react';
import { type MarketList, type MarketType, reloadSymbols } from '@/data/markets';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { OffersTradingContext } from '../picker/OffersTradingContext';
import { MarketRow, marketRowSize } from '../rows/MarketRow';
import { SortHeader } from './SortHeader';

interface SymbolListProps {
  readonly market: MarketType;
  readonly list: MarketList;
  /** Storage key of the list's sorting. */
  readonly listKey: string;
  readonly onChoose: (symbol: string) => void;
  /**
   * Reloads the list. By default reloads the market's symbols, which isn't enough for favourites.
   */
  readonly onRefresh?: () => Promise<boolean>;
  /** Content above the column headers. It scrolls away with the rows, while the headers stay. */
  readonly above?: ReactNode;
}

/**
 * List of one market's symbols to choose from. Fills the height of its parent and scrolls on its
 * own.
 */
export function SymbolList({
  market,
  list,
  listKey,
  onChoose,
  onRefresh = () => reloadSymbols(market),
  above,
}: SymbolListProps) {
  const { status, symbols } = list;
  const offersTrading = use(OffersTradingContext);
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
            animatesMoves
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
