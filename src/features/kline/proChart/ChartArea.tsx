import { useStore } from 'zustand';
import { reloadSymbols, type SymbolRef, useSymbolTable } from '@/data/markets';
import { useText } from '@/texts';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { CandleStatus, ToNewestButton, Watermark } from '../chart/ChartOverlays';
import { ChartFrame } from './page/ChartFrame';
import type { ProChartController } from './page/ProChartController';

interface ChartAreaProps extends SymbolRef {
  readonly page: ProChartController;
}

/** The pro chart, with its watermark, loading and error states. */
export function ChartArea({ page, ...listed }: ChartAreaProps) {
  const t = useText();
  const chart = useStore(page.state, (state) => state.chart);
  const isLost = useStore(page.state, ({ status }) => status === 'failed');
  const { market, symbol } = listed;
  const isKnown = useSymbolTable(market, ({ bySymbol }) => bySymbol.has(symbol));
  const areSymbolsLost = useSymbolTable(market, ({ status }) => status === 'failed');
  if (isLost || (areSymbolsLost && !isKnown)) {
    return (
      <div className="grid min-h-0 flex-1 place-items-center">
        {isKnown ? (
          <FailedState message={t('market_buildFailure')} onRetry={() => page.tryAgain()} />
        ) : (
          <FailedState onRetry={() => reloadSymbols(market)} />
        )}
      </div>
    );
  }
  return (
    <div className="relative min-h-0 flex-1">
      <div className="absolute inset-x-0 top-0" style={{ height: chart?.mainHeight }}>
        <Watermark />
      </div>
      {/* Prices and volumes can't be formatted before the symbol's data is loaded. */}
      {isKnown && <ChartFrame page={page} {...listed} />}
      {chart ? (
        <div
          className="pointer-events-none absolute inset-x-0 top-0 *:pointer-events-auto"
          style={{ height: chart.mainHeight }}
        >
          <CandleStatus
            {...chart}
            candles={{ isFailed: chart.isFailed, retry: () => page.call('retryHistory') }}
          />
          {chart.isScrolledBack && <ToNewestButton onClick={() => page.call('resetToLatest')} />}
        </div>
      ) : (
        <span className="pointer-events-none absolute inset-0 grid place-items-center text-secondary">
          <Spinner size={18} />
        </span>
      )}
    </div>
  );
}
