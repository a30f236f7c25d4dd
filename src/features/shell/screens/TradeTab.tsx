import { useState } from 'react';
import type { MarketType } from '@/data/markets';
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
  return (
    <PageFrame padding="none">
      <MarketFigures market={market} symbol={shown.symbol} />
      <PriceList market={market} onChoose={choose} />
    </PageFrame>
  );
}
