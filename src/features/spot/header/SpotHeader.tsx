import type { SymbolRef } from '@/data/markets';
import { selectSpotSymbol, useSpotSymbol } from '@/data/spot';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { SymbolBar } from '@/views/trade';
import { openShortcuts } from './openShortcuts';

function selectSymbol({ market, symbol }: SymbolRef) {
  if (market === 'spot') selectSpotSymbol(symbol);
  else go(mainLocation('futures'), { symbol });
}

export function SpotHeader() {
  const t = useText();
  const symbol = useSpotSymbol();
  return (
    <header className="px-4 pt-2 pb-1">
      <p className="font-bold text-18">{t('market_spot')}</p>
      <SymbolBar
        market="spot"
        symbol={symbol}
        onChoose={selectSymbol}
        more={{ label: t('trade_featuredFunctions'), onClick: () => openShortcuts(symbol) }}
      />
    </header>
  );
}
