/*
 * Renders the chart screen in one of three layouts: a countdown while the symbol isn't open for
 * trading, the pro chart if a component for it is available, and otherwise the basic chart with
 * the order book. A symbol that is no longer listed is replaced first, and the result goes to the
 * chart, the trade page and the navigation bar. The trade buttons follow the title's symbol
 * instead, which the navigation bar reports through `setTitleSymbol`. Hooks run before the first
 * return, because the layout can change between renders.
 */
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

const DEFAULT_SYMBOL = 'BTCUSDT';

/** Returns `BTCUSDT` instead of a symbol that is no longer listed, and notifies the user. */
function useListedSymbol({ market, symbol }: SymbolRef): SymbolRef {
  // A missing symbol counts as delisted only in a `ready` table. While the table is loading or has
  // failed, its absence proves nothing.
  const isDelisted = useSymbolTable(
    market,
    ({ status, bySymbol }) => status === 'ready' && !bySymbol.has(symbol),
  );
  // The last symbol that the user was warned about. The effect can run again for the same symbol,
  // and this prevents a second warning.
  const warnedSymbol = useRef('');
  useEffect(() => {
    if (!isDelisted || warnedSymbol.current === symbol) return;
    warnedSymbol.current = symbol;
    void warnIfUnlisted({ market, symbol });
  }, [isDelisted, market, symbol]);
  return { market, symbol: isDelisted || !symbol ? DEFAULT_SYMBOL : symbol };
}

/**
 * Selects the symbol on the trade page too, so that users who go there trade what the chart has
 * shown.
 */
function useSelectOnTradePage({ market, symbol }: SymbolRef) {
  // Waits for the symbol to be in the table. When it appears, the effect runs again and selects
  // it.
  const isSymbolLoaded = useSymbolTable(market, ({ bySymbol }) => bySymbol.has(symbol));
  useEffect(() => {
    if (!isSymbolLoaded) return;
    if (market === 'spot') selectSpotSymbol(symbol);
    else selectFuturesSymbol(symbol);
  }, [market, symbol, isSymbolLoaded]);
}

/** Price, chart and order book of a symbol, on either market. */
export function KlineScreen({ symbolType, symbol, quote }: ScreenProps<'/coinKline/:symbolType'>) {
  // Created once, by the initialiser of the state, so later renders and changes of symbol keep the
  // same controller.
  const [chart] = useState(() => createChart({ now: serverNowMs }));
  const section = useRef<HTMLElement>(null);
  const symbolRef = useListedSymbol({ market: symbolType, symbol });
  // Market and symbol of the enlarged chart. Another symbol starts with the normal layout.
  const [enlarged, setEnlarged] = useState<string | null>(null);
  const name = `${symbolRef.market} ${symbolRef.symbol}`;
  // With `spot BTCUSDT` enlarged, a change to `spot ETHUSDT` makes this false in the same render,
  // with no state to reset.
  const isEnlarged = enlarged === name;
  const isOpen = useIsOpenForTrading(symbolRef.market, symbolRef.symbol);
  useSelectOnTradePage(symbolRef);
  const ProChart = useProChart();
  // Null while the basic chart is displayed. Sharing then takes the snapshot from `chart` and
  // `section`.
  const proChart = useRef<ProChartHandle>(null);
  // Kept here because the buttons are in the footer of this screen, while the pro chart only
  // receives `toggle`.
  const [hidesTradeButtons, setHidesTradeButtons] = useState(false);
  const [titleSymbol, setTitleSymbol] = useState(symbolRef.symbol);
  const bar = (
    <KlineNavigationBar
      {...symbolRef}
      quote={quote}
      titleSymbol={titleSymbol}
      onTitleChange={setTitleSymbol}
      onFloat={() => openFloatingChart(symbolRef, chart)}
      onShare={() =>
        shareChart(
          symbolRef,
          proChart.current?.takeSnapshot() ?? takeChartSnapshot(chart, section.current),
        )
      }
    />
  );
  // Symbol in the title, which changes before the chart does. Users expect to buy the coin that
  // they read there.
  const titleSymbolRef = { market: symbolRef.market, symbol: titleSymbol };
  // Comes before the choice of edition: a symbol that isn't open gets neither a chart nor trade
  // buttons.
  if (!isOpen) {
    return (
      <PageFrame padding="none" bar={bar}>
        <PriceHeader {...symbolRef} />
        <TradingStartCountdown large {...symbolRef} />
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
          !hidesTradeButtons && (
            <TradeBar {...titleSymbolRef} onSettings={() => proChart.current?.openSettings()} />
          )
        }
      >
        <Suspense fallback={<LoadingState />}>
          <ProChart
            {...symbolRef}
            ref={proChart}
            trade={{
              isHidden: hidesTradeButtons,
              toggle: () => setHidesTradeButtons(!hidesTradeButtons),
            }}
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
      footer={
        <TradeBar {...titleSymbolRef} onSettings={() => openChartSettings(chart, isEnlarged)} />
      }
    >
      <KlineContent
        {...symbolRef}
        chart={chart}
        section={section}
        isEnlarged={isEnlarged}
        onEnlarge={(next) => setEnlarged(next ? name : null)}
      />
    </PageFrame>
  );
}
