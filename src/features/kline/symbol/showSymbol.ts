import { retargetPage } from '@/navigation';
import type { SymbolPick } from '@/views/market';

/** The page goes on with another symbol, of either market. */
export const showSymbol = ({ market, ...pick }: SymbolPick) =>
  retargetPage(`/coinKline/${market}`, pick);
