import type { SymbolPick } from '@/data/marketViews';
import { retargetPage } from '@/navigation';

/** The page goes on with another symbol, of either market. */
export const showSymbol = ({ market, ...pick }: SymbolPick) =>
  retargetPage(`/coinKline/${market}`, pick);
