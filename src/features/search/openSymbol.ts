import { recordBrowse, type SymbolRef } from '@/data/markets';
import { openChart } from '@/views/markets';

/** Opens the chart of a symbol, and adds the symbol to the history in the symbol picker. */
export function openSymbol({ market, symbol }: SymbolRef) {
  recordBrowse({ symbol, symbolType: market, quote: '', tag: '' });
  void openChart({ market, symbol });
}
