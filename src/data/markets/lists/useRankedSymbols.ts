import type { Listed } from '../Listed';
import type { MarketType } from '../MarketType';
import { findSymbol } from '../symbols/symbolTables';
import { useFollowedTickers } from '../tickers/useTicker';
import { type MarketSort, useMarketSort } from './marketSort';
import { rankBy } from './rankBy';
import { rankByColumn } from './rankByColumn';
import { usePacedOrder } from './usePacedOrder';

interface Options {
  /** Names the list for the order that the user chose for it. */
  readonly listKey: string;
  /** The order before the user chooses one. */
  readonly normal?: MarketSort;
  /** What is typed into the search field above it. */
  readonly keyword?: string | undefined;
}

function rank(listed: readonly Listed[], sort: MarketSort): string[] {
  const ranked = rankByColumn(listed, sort);
  const pinnedTagOf = ({ market, symbol }: Listed) => findSymbol(market, symbol)?.pinnedTag ?? 0;
  const byPin = sort === 'Normal' ? ranked : rankBy(ranked, pinnedTagOf, 'Descending');
  return byPin.map(({ symbol }) => symbol);
}

/** Keeps the symbols of one market live, and orders them as the user chose. */
export function useRankedSymbols(
  market: MarketType,
  listed: readonly Listed[],
  { listKey, normal = 'Normal', keyword = '' }: Options,
): readonly string[] {
  const chosen = useMarketSort(listKey);
  const sort = chosen === 'Normal' ? normal : chosen;
  const symbols = listed.map(({ symbol }) => symbol);
  useFollowedTickers(market, symbols);

  const wanted = keyword.replace(/[\s/-]/g, '').toUpperCase();
  const found = wanted ? listed.filter(({ symbol }) => symbol.includes(wanted)) : listed;
  return usePacedOrder(() => rank(found, sort));
}
