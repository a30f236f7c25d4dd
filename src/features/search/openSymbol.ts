import { type Listed, recordBrowse } from '@/data/markets';
import { openChart } from '@/views/markets';

/** Opens the chart of what was found here: it is offered again where the user chooses a symbol. */
export function openSymbol({ market, symbol }: Listed) {
  recordBrowse({ symbol, symbolType: market, quote: '', tag: '' });
  void openChart({ market, symbol });
}
