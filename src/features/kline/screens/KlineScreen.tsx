import { Suspense, useEffect, useRef, useState } from 'react';
import { chooseFuturesSymbol } from '@/data/futures/account';
import { type Listed, useIsOpenForTrading, useSymbolTable } from '@/data/markets';
import { chooseSpotSymbol } from '@/data/spot';
import type { PageArguments } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { createChart } from '@/ui-kit/chart';
import { LoadingState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ReleaseNotice, tellIfUnlisted } from '@/views/markets';
import { type ProChartHandle, reportProChart, useProChart } from '../edition/chartEdition';
import { PriceHeader } from '../header/PriceHeader';
import { openChartSettings } from '../settings/ChartSettings';
import { floatChart } from '../share/floatChart';
import { momentOf, shareChart } from '../share/shareChart';
import { KlineBar } from '../symbol/KlineBar';
import { TradeBar } from '../trade/TradeBar';
import { KlineContent } from './KlineContent';

const USUAL = 'BTCUSDT';

/** A symbol that is no longer listed gives way to one that always is. */
function useListed({ market, symbol }: Listed): Listed {
  const isGone = useSymbolTable(
    market,
    ({ status, bySymbol }) => status === 'ready' && !bySymbol.has(symbol),
  );
  const told = useRef('');
  useEffect(() => {
    if (!isGone || told.current === symbol) return;
    told.current = symbol;
    void tellIfUnlisted({ market, symbol });
  }, [isGone, market, symbol]);
  return { market, symbol: isGone || !symbol ? USUAL : symbol };
}

/** Whoever goes from a chart to the trade page wants to trade what the chart showed. */
function useAsTraded({ market, symbol }: Listed) {
  const isKnown = useSymbolTable(market, ({ bySymbol }) => bySymbol.has(symbol));
  useEffect(() => {
    if (!isKnown) return;
    if (market === 'spot') chooseSpotSymbol(symbol);
    else chooseFuturesSymbol(symbol);
  }, [market, symbol, isKnown]);
}

/** All about one symbol of either market. */
export function KlineScreen({
  symbolType,
  symbol,
  quote,
}: PageArguments<'/coinKline/:symbolType'>) {
  const [chart] = useState(() => createChart({ now: serverNowMs }));
  const section = useRef<HTMLElement>(null);
  const listed = useListed({ market: symbolType, symbol });
  // By name: with another symbol everything about it is there again.
  const [enlarged, setEnlarged] = useState<string | null>(null);
  const name = `${listed.market} ${listed.symbol}`;
  const isEnlarged = enlarged === name;
  const isOpen = useIsOpenForTrading(listed.market, listed.symbol);
  useAsTraded(listed);
  const ProChart = useProChart();
  const proChart = useRef<ProChartHandle>(null);
  const [hidesTrade, setHidesTrade] = useState(false);
  const [named, setNamed] = useState(listed.symbol);
  const bar = (
    <KlineBar
      {...listed}
      quote={quote}
      named={named}
      onNamed={setNamed}
      onFloat={() => floatChart(listed, chart)}
      onShare={() =>
        shareChart(listed, proChart.current?.takeMoment() ?? momentOf(chart, section.current))
      }
    />
  );
  // Nobody buys a coin that isn't named above.
  const toTrade = { market: listed.market, symbol: named };
  if (!isOpen) {
    return (
      <PageFrame padding="none" bar={bar}>
        <PriceHeader {...listed} />
        <ReleaseNotice large {...listed} />
      </PageFrame>
    );
  }
  if (ProChart) {
    return (
      <PageFrame
        padding="none"
        scroll={false}
        bar={bar}
        footer={
          !hidesTrade && (
            <TradeBar {...toTrade} onSettings={() => proChart.current?.openSettings()} />
          )
        }
      >
        <Suspense fallback={<LoadingState />}>
          <ProChart
            {...listed}
            ref={proChart}
            trade={{ isHidden: hidesTrade, toggle: () => setHidesTrade(!hidesTrade) }}
            onShown={reportProChart}
          />
        </Suspense>
      </PageFrame>
    );
  }
  return (
    <PageFrame
      padding="none"
      bar={bar}
      footer={<TradeBar {...toTrade} onSettings={() => openChartSettings(chart, isEnlarged)} />}
    >
      <KlineContent
        {...listed}
        chart={chart}
        section={section}
        isEnlarged={isEnlarged}
        onEnlarge={(next) => setEnlarged(next ? name : null)}
      />
    </PageFrame>
  );
}
