import { useState } from 'react';
import type { MarketType } from '@/data/markets';
import { chooseSymbol } from '@/data/marketViews';
import { go, mainLocation } from '@/navigation';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { MarketFigures } from '../components/MarketFigures';
import { PriceList } from '../components/PriceList';

const FIRST_SYMBOL = 'BTCUSDT';

interface TabProps {
  readonly request: { readonly symbol: string } | null;
}

export const SpotTab = ({ request }: TabProps) => <TradeTab market="spot" request={request} />;
export const FuturesTab = ({ request }: TabProps) => <TradeTab market="future" request={request} />;

/** One symbol in full, and the others to choose from. */
function TradeTab({ market, request }: TabProps & { readonly market: MarketType }) {
  const [shown, setShown] = useState({ symbol: FIRST_SYMBOL, request });
  if (shown.request !== request) {
    setShown({ symbol: request?.symbol || shown.symbol, request });
  }
  const choose = (symbol: string) => setShown({ symbol, request });
  const change = async () => {
    const pick = await chooseSymbol({ market, symbol: shown.symbol });
    if (pick?.market === market) choose(pick.symbol);
    else if (pick)
      go(mainLocation(pick.market === 'spot' ? 'spot' : 'futures'), { symbol: pick.symbol });
  };
  return (
    <PageFrame padding="none">
      <MarketFigures market={market} symbol={shown.symbol} onChange={change} />
      <PriceList market={market} onChoose={choose} />
    </PageFrame>
  );
}
