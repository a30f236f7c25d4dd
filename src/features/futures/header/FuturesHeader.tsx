import { type Contract, chooseFuturesSymbol } from '@/data/futures/account';
import type { Listed } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { SymbolBar } from '@/views/trade';
import { openMore } from './openMore';

function turnTo({ market, symbol }: Listed) {
  if (market === 'future') chooseFuturesSymbol(symbol);
  else go(mainLocation('spot'), { symbol });
}

/** The contract that is traded, and all that concerns it. */
export function FuturesHeader({ contract }: { readonly contract: Contract }) {
  const t = useText();
  return (
    <header className="px-4 pb-1">
      <SymbolBar
        market="future"
        symbol={contract.symbol}
        onChoose={turnTo}
        more={{ label: t('trade_moreQuickAccess'), onClick: () => openMore(contract) }}
      />
    </header>
  );
}
