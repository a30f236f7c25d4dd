/*
 * Shows the symbols that match a keyword, in one tab for spot and one for futures. Both markets
 * are searched whichever tab is in front, so that a single empty state can replace the tabs when
 * neither has a match. The selection belongs to the caller: rows get their tick from `isTicked`
 * and report taps to `onToggle`, with the market added to the symbol.
 */
import { useState } from 'react';
import {
  type MarketList,
  type MarketType,
  reloadSymbols,
  type SymbolRef,
  useMarketList,
} from '@/data/markets';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { PickRow } from './PickRow';

interface FoundSymbolsProps {
  readonly keyword: string;
  readonly isTicked: (symbol: SymbolRef) => boolean;
  readonly onToggle: (symbol: SymbolRef) => void;
}

/**
 * A list with another status doesn't count as empty, even without symbols. The tabs therefore stay
 * while a market has yet to answer.
 */
const hasNoResults = ({ status, symbols }: MarketList) =>
  status === 'ready' && symbols.length === 0;

export function FoundSymbols({ keyword, ...selection }: FoundSymbolsProps) {
  const t = useText();
  const [tab, setTab] = useState<MarketType>('spot');
  // These are hooks, so both have to run on every render and can't depend on `tab`.
  const lists = {
    spot: useMarketList({ market: 'spot', source: 'search' }, keyword),
    future: useMarketList({ market: 'future', source: 'search' }, keyword),
  };
  // If spot has no match but futures has three, the tabs stay and the spot tab shows its own empty
  // state.
  if (Object.values(lists).every(hasNoResults)) return <EmptyState className="py-16" />;
  return (
    <Tabs
      tabs={[
        { value: 'spot', label: t('market_spot') },
        { value: 'future', label: t('market_futures') },
      ]}
      value={tab}
      onChange={setTab}
    >
      <TabBar />
      <TabPages<MarketType>>
        {(market) => (
          <SymbolList {...selection} market={market} keyword={keyword} list={lists[market]} />
        )}
      </TabPages>
    </Tabs>
  );
}

interface SymbolListProps extends FoundSymbolsProps {
  readonly market: MarketType;
  readonly list: MarketList;
}

/**
 * Has to equal the height of `PickRow`, whose `h-15` is 15 × 4 px, because the list is told that
 * this height is exact.
 */
const ROW_HEIGHT = 60;

function SymbolList({ market, list, keyword, isTicked, onToggle }: SymbolListProps) {
  const { status, symbols } = list;
  return (
    <div className="h-full overflow-y-auto overscroll-y-contain">
      <LoadState
        of={{ status, items: symbols, refresh: () => reloadSymbols(market) }}
        loading={<RowListSkeleton />}
        empty={<EmptyState className="py-16" />}
      >
        {() => (
          <VirtualList
            items={symbols}
            idOf={(symbol) => symbol}
            rowHeight={ROW_HEIGHT}
            hasExactRowHeight
            ignoresTapsOnMovedRows
            renderItem={(symbol) => (
              <PickRow
                market={market}
                symbol={symbol}
                keyword={keyword}
                isTicked={isTicked({ market, symbol })}
                onToggle={() => onToggle({ market, symbol })}
              />
            )}
          />
        )}
      </LoadState>
    </div>
  );
}
