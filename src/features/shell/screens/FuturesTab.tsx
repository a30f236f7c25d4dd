import { useState } from 'react';
import { go, mainLocation } from '@/navigation';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { chooseSymbol } from '@/views/market';
import { MarketFigures } from '../components/MarketFigures';
import { PriceList } from '../components/PriceList';

const FIRST_SYMBOL = 'BTCUSDT';

interface FuturesTabProps {
  readonly request: { readonly symbol: string; readonly timestamp: number } | null;
}

/** One contract in full, and the others to choose from. */
export function FuturesTab({ request }: FuturesTabProps) {
  const [symbol, choose] = useState(request?.symbol || FIRST_SYMBOL);
  const [answered, setAnswered] = useState(request?.timestamp);
  if (request && request.timestamp !== answered) {
    setAnswered(request.timestamp);
    if (request.symbol) choose(request.symbol);
  }
  const change = async () => {
    const pick = await chooseSymbol({ market: 'future', symbol });
    if (pick?.market === 'future') choose(pick.symbol);
    else if (pick) go(mainLocation('spot'), { symbol: pick.symbol });
  };
  return (
    <PageFrame padding="none">
      <MarketFigures market="future" symbol={symbol} onChange={change} />
      <PriceList market="future" onChoose={choose} />
    </PageFrame>
  );
}
