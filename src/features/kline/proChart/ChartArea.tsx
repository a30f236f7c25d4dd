/*
 * Stacks the pro chart's frame between a watermark and its status overlays, and replaces all of it
 * with an error state when loading fails. It combines two sources: the controller's store, which
 * tells how the chart page is doing, and the symbol table of the market. The frame is mounted only
 * once the symbol is in that table, and a spinner stays until the store holds a chart.
 */
import { useStore } from 'zustand';
import { reloadSymbols, type SymbolRef, useSymbolTable } from '@/data/markets';
import { useText } from '@/texts';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { CandleStatus, ToNewestButton, Watermark } from '../chart/ChartOverlays';
import { ChartFrame } from './page/ChartFrame';
import type { ProChartController } from './page/ProChartController';

interface ChartAreaProps extends SymbolRef {
  readonly controller: ProChartController;
}

/** The pro chart, with its watermark, loading and error states. */
export function ChartArea({ controller, ...symbolRef }: ChartAreaProps) {
  const t = useText();
  const chart = useStore(controller.state, (state) => state.chart);
  const hasPageFailed = useStore(controller.state, ({ status }) => status === 'failed');
  const { market, symbol } = symbolRef;
  const isSymbolLoaded = useSymbolTable(market, ({ bySymbol }) => bySymbol.has(symbol));
  const haveSymbolsFailed = useSymbolTable(market, ({ status }) => status === 'failed');
  // A failed symbol table matters only if this symbol is missing from it; with the symbol at hand,
  // the chart stays. If the page has failed and the symbol is missing too, the first retry reloads
  // the symbols, and the next one, once they are there, retries the page.
  if (hasPageFailed || (haveSymbolsFailed && !isSymbolLoaded)) {
    return (
      <div className="grid min-h-0 flex-1 place-items-center">
        {isSymbolLoaded ? (
          <FailedState message={t('market_buildFailure')} onRetry={() => controller.retry()} />
        ) : (
          <FailedState onRetry={() => reloadSymbols(market)} />
        )}
      </div>
    );
  }
  // The overlay lets touches through to the chart and takes them only on its direct children, such
  // as the button. It is as tall as the main pane, so the status stays clear of whatever lies
  // below that pane.
  return (
    <div className="relative min-h-0 flex-1">
      <div className="absolute inset-x-0 top-0" style={{ height: chart?.mainHeight }}>
        <Watermark />
      </div>
      {/* Prices and volumes can't be formatted before the symbol's data is loaded. */}
      {isSymbolLoaded && <ChartFrame controller={controller} {...symbolRef} />}
      {chart ? (
        <div
          className="pointer-events-none absolute inset-x-0 top-0 *:pointer-events-auto"
          style={{ height: chart.mainHeight }}
        >
          <CandleStatus
            {...chart}
            errorState={{ isFailed: chart.isFailed, retry: () => controller.call('retryHistory') }}
          />
          {chart.isScrolledBack && (
            <ToNewestButton onClick={() => controller.call('resetToLatest')} />
          )}
        </div>
      ) : (
        <span className="pointer-events-none absolute inset-0 grid place-items-center text-secondary">
          <Spinner size={18} />
        </span>
      )}
    </div>
  );
}
