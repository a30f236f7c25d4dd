import { useState } from 'react';
import { type Listed, useIsOpenForTrading, useSymbolTable } from '@/data/markets';
import { ReleaseNotice } from '@/data/marketViews';
import type { PageArguments } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { createChart } from '@/ui-kit/chart';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { BookTabs } from '../book/BookTabs';
import { ChartSection } from '../chart/ChartSection';
import { PriceHeader } from '../header/PriceHeader';
import { KlineBar } from '../symbol/KlineBar';
import { TradeBar } from '../trade/TradeBar';

const USUAL = 'BTCUSDT';

/** A symbol that is no longer listed gives way to one that always is. */
function useListed({ market, symbol }: Listed): Listed {
  const isGone = useSymbolTable(
    market,
    ({ status, bySymbol }) => status === 'ready' && !bySymbol.has(symbol),
  );
  return { market, symbol: isGone || !symbol ? USUAL : symbol };
}

/** All about one symbol of either market. */
export function KlineScreen({
  symbolType: market,
  symbol,
  quote,
}: PageArguments<'/coinKline/:symbolType'>) {
  const [chart] = useState(() => createChart({ now: serverNowMs }));
  const listed = useListed({ market, symbol });
  const isOpen = useIsOpenForTrading(market, listed.symbol);
  const bar = <KlineBar {...listed} quote={quote} onShare={() => {}} />;
  if (!isOpen) {
    return (
      <PageFrame padding="none" bar={bar}>
        <PriceHeader {...listed} />
        <ReleaseNotice large {...listed} />
      </PageFrame>
    );
  }
  return (
    <PageFrame padding="none" bar={bar} footer={<TradeBar {...listed} chart={chart} />}>
      <PriceHeader {...listed} />
      <ChartSection {...listed} chart={chart} />
      <BookTabs key={`${market} ${listed.symbol}`} {...listed} />
    </PageFrame>
  );
}
