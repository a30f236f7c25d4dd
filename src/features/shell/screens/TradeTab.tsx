import { useState } from 'react';
import type { MarketType } from '@/data/markets';
import { chooseSymbol } from '@/data/marketViews';
import { go, mainLocation } from '@/navigation';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { MarketFigures } from '../components/MarketFigures';
import { PriceList } from '../components/PriceList';

const FIRST_SYMBOL = 'BTCUSDT';

interface TabProps {
  readonly request: { readonly symbol: string; readonly timestamp: number } | null;
}

export const SpotTab = ({ request }: TabProps) => <TradeTab market="spot" request={request} />;
export const FuturesTab = ({ request }: TabProps) => <TradeTab market="future" request={request} />;

/** One symbol in full, and the others to choose from. */
function TradeTab({ market, request }: TabProps & { readonly market: MarketType }) {
  const [symbol, choose] = useState(request?.symbol || FIRST_SYMBOL);
  const [answered, setAnswered] = useState(request?.timestamp);
  if (request && request.timestamp !== answered) {
    setAnswered(request.timestamp);
    if (request.symbol) choose(request.symbol);
  }
  const change = async () => {
    const pick = await chooseSymbol({ market, symbol });
    if (pick?.market === market) choose(pick.symbol);
    else if (pick)
      go(mainLocation(pick.market === 'spot' ? 'spot' : 'futures'), { symbol: pick.symbol });
  };
  return (
    <PageFrame padding="none">
      <MarketFigures market={market} symbol={symbol} onChange={change} />
      <PriceList market={market} onChoose={choose} />
    </PageFrame>
  );
}
