import { ChevronsRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { Chart, type ChartController } from '@/ui-kit/chart';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import type { CandleState } from './useCandles';

interface ChartPanelProps {
  readonly chart: ChartController;
  readonly fill?: boolean;
  readonly candles: CandleState;
  /** In the lower left corner of the candles. */
  readonly children?: ReactNode;
}

/** The chart with what stands behind it and what floats over it. */
export function ChartPanel({ chart, children, fill = false, candles }: ChartPanelProps) {
  const t = useText();
  const isInHistory = useStore(chart.state, (state) => state.isInHistory);
  return (
    <Chart chart={chart} fill={fill} background={<Watermark />}>
      <LoadingSign chart={chart} candles={candles} />
      <div className="absolute bottom-1 left-1">{children}</div>
      {isInHistory && (
        <IconButton
          icon={ChevronsRight}
          size="small"
          filled
          label={t('kline_toNewest')}
          onClick={() => chart.view.resetToLatest()}
          className="!absolute right-16 bottom-2 text-secondary opacity-80"
        />
      )}
    </Chart>
  );
}

const Watermark = () => (
  <span
    aria-hidden
    className="absolute bottom-2 left-9 flex items-center gap-1.5 font-bold text-14 opacity-15 grayscale"
  >
    <BrandMark size={18} />
    Tembix
  </span>
);

/** In the middle for the first candles; at the left edge for older ones, where they will appear. */
function LoadingSign({ chart, candles }: Pick<ChartPanelProps, 'chart' | 'candles'>) {
  const t = useText();
  const state = useStore(chart.state, ({ request }) => request.state);
  const isEmpty = useStore(chart.state, ({ request }) => request.before === null);
  const height = useStore(chart.state, ({ size }) => size.height);
  if (candles.isFailed && isEmpty) {
    return (
      <div style={{ height }} className="absolute inset-x-0 top-0 grid place-items-center bg-page">
        <FailedState compact onRetry={candles.retry} />
      </div>
    );
  }
  if (candles.isFailed) {
    return (
      <p className="!pointer-events-none absolute inset-x-16 bottom-2 flex justify-center">
        <span className="rounded-lg bg-fill px-3 py-1.5 text-center text-11">
          {t('kline_retrying')}
        </span>
      </p>
    );
  }
  if (state !== 'initLoading' && state !== 'loadingMore') return null;
  return (
    <span
      data-testid="loadingView"
      className={`!pointer-events-none absolute inset-4 flex items-center text-secondary ${state === 'initLoading' ? 'justify-center' : ''}`}
    >
      <Spinner size={18} />
    </span>
  );
}
