import { Suspense, useEffect, useRef, useState } from 'react';
import { selectFuturesSymbol } from '@/data/futures/account';
import { type SymbolRef, useIsOpenForTrading, useSymbolTable } from '@/data/markets';
import { selectSpotSymbol } from '@/data/spot';
import type { ScreenProps } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { createChart } from '@/ui-kit/chart';
import { LoadingState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TradingStartCountdown, warnIfUnlisted } from '@/views/markets';
import { markProChartVisible, type ProChartHandle, useProChart } from '../edition/chartEdition';
import { PriceHeader } from '../header/PriceHeader';
import { openChartSettings } from '../settings/ChartSettings';
import { openFloatingChart } from '../share/openFloatingChart';
import { shareChart, takeChartSnapshot } from '../share/shareChart';
import { KlineNavigationBar } from '../symbol/KlineNavigationBar';
import { TradeBar } from '../trade/TradeBar';
import { KlineContent } from './KlineContent';

const USUAL = 'BTCUSDT';

/** Replaces a symbol that is no longer listed by `BTCUSDT`, and tells the user. */
function useListed({ market, symbol }: SymbolRef): SymbolRef {
  const isGone = useSymbolTable(
    market,
    ({ status, bySymbol }) => status === 'ready' && !bySymbol.has(symbol),
  );
  const told = useRef('');
  useEffect(() => {
    if (!isGone || told.current === symbol) return;
    told.current = symbol;
    void warnIfUnlisted({ market, symbol });
  }, [isGone, market, symbol]);
  return { market, symbol: isGone || !symbol ? USUAL : symbol };
}

/**
 * Selects the symbol on the trade page too, so that users who go there trade what the chart has
 * shown.
 */
function useAsTraded({ market, symbol }: SymbolRef) {
  const isKnown = useSymbolTable(market, ({ bySymbol }) => bySymbol.has(symbol));
  useEffect(() => {
    if (!isKnown) return;
    if (market === 'spot') selectSpotSymbol(symbol);
    else selectFuturesSymbol(symbol);
  }, [market, symbol, isKnown]);
}

/** Price, chart and order book of a symbol, on either market. */
export function KlineScreen({ symbolType, symbol, quote }: ScreenProps<'/coinKline/:symbolType'>) {
  const [chart] = useState(() => createChart({ now: serverNowMs }));
  const section = useRef<HTMLElement>(null);
  const listed = useListed({ market: symbolType, symbol });
  // Market and symbol of the enlarged chart. Another symbol starts with the normal layout.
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
    <KlineNavigationBar
      {...listed}
      quote={quote}
      named={named}
      onNamed={setNamed}
      onFloat={() => openFloatingChart(listed, chart)}
      onShare={() =>
        shareChart(
          listed,
          proChart.current?.takeMoment() ?? takeChartSnapshot(chart, section.current),
        )
      }
    />
  );
  // Symbol in the title, which changes before the chart does. Users expect to buy the coin that
  // they read there.
  const toTrade = { market: listed.market, symbol: named };
  if (!isOpen) {
    return (
      <PageFrame padding="none" bar={bar}>
        <PriceHeader {...listed} />
        <TradingStartCountdown large {...listed} />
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
            onShown={markProChartVisible}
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
