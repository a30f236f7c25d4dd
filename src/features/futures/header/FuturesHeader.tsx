/*
 * Shows the header of the futures page for the given contract, where the user can switch to
 * another symbol or open the shortcuts sheet.
 */
import { type Contract, selectFuturesSymbol } from '@/data/futures/account';
import type { SymbolRef } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { SymbolBar } from '@/views/trade';
import { openFuturesShortcuts } from './openFuturesShortcuts';

function selectSymbol({ market, symbol }: SymbolRef) {
  // Futures are switched in place through the selected symbol; a symbol of any other market leads
  // to the spot location instead.
  if (market === 'future') selectFuturesSymbol(symbol);
  else go(mainLocation('spot'), { symbol });
}

export function FuturesHeader({ contract }: { readonly contract: Contract }) {
  const t = useText();
  return (
    <header className="px-4 pb-1">
      <SymbolBar
        market="future"
        symbol={contract.symbol}
        onChoose={selectSymbol}
        more={{ label: t('trade_moreQuickAccess'), onClick: () => openFuturesShortcuts(contract) }}
      />
    </header>
  );
}
