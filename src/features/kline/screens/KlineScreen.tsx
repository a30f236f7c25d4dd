import { Activity, useRef, useState } from 'react';
import { type Listed, useIsOpenForTrading, useSymbolTable } from '@/data/markets';
import { ReleaseNotice } from '@/data/marketViews';
import type { PageArguments } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { createChart } from '@/ui-kit/chart';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { BookTabs } from '../book/BookTabs';
import { ChartSection } from '../chart/ChartSection';
import { PriceHeader } from '../header/PriceHeader';
import { shareChart } from '../share/shareChart';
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
  const section = useRef<HTMLElement>(null);
  const [isEnlarged, setEnlarged] = useState(false);
  const listed = useListed({ market, symbol });
  const isOpen = useIsOpenForTrading(market, listed.symbol);
  const bar = (
    <KlineBar {...listed} quote={quote} onShare={() => shareChart(section.current, listed)} />
  );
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
      <div
        inert={isEnlarged}
        className={`grid transition-[grid-template-rows,opacity] duration-260 ${isEnlarged ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
      >
        <div className="min-h-0 overflow-clip">
          <PriceHeader {...listed} />
        </div>
      </div>
      <ChartSection
        {...listed}
        ref={section}
        chart={chart}
        isEnlarged={isEnlarged}
        onEnlarge={setEnlarged}
      />
      <Activity mode={isEnlarged ? 'hidden' : 'visible'}>
        <BookTabs key={`${market} ${listed.symbol}`} {...listed} />
      </Activity>
    </PageFrame>
  );
}
