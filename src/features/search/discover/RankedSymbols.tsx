import { useEffect } from 'react';
import {
  type MarketType,
  type Ranking,
  reloadMiniCharts,
  useRankedSymbols,
  useTopSymbols,
} from '@/data/markets';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { MarketRow, SortHeader } from '@/views/markets';
import { openSymbol } from '../openSymbol';

interface RankedSymbolsProps {
  readonly market: MarketType;
  readonly ranking: Ranking;
}

/** The exchange's top ten. The user can sort them by another column. */
export function RankedSymbols({ market, ranking }: RankedSymbolsProps) {
  const top = useTopSymbols(market, ranking);
  return (
    <>
      <SortHeader listKey={listKeyOf({ market, ranking })} />
      {!top && <RowListSkeleton rows={10} />}
      {top?.length === 0 && <EmptyState className="py-16" />}
      {top && <SymbolRows market={market} ranking={ranking} top={top} />}
    </>
  );
}

const listKeyOf = ({ market, ranking }: RankedSymbolsProps) => `search_${ranking}_${market}`;

interface RowsProps extends RankedSymbolsProps {
  readonly top: readonly string[];
}

function SymbolRows({ top, ...list }: RowsProps) {
  const { market } = list;
  const symbols = useRankedSymbols(
    market,
    top.map((symbol) => ({ market, symbol })),
    { listKey: listKeyOf(list) },
  );
  // The ranking has changed because prices have moved, so the mini charts are outdated.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new ranking
  useEffect(reloadMiniCharts, [top]);
  return symbols.map((symbol) => (
    <MarketRow
      showsCurve
      key={symbol}
      market={market}
      symbol={symbol}
      onClick={() => openSymbol({ market, symbol })}
    />
  ));
}
