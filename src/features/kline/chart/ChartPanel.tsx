import { ChevronsRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { Chart, type ChartController } from '@/ui-kit/chart';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { Spinner } from '@/ui-kit/Spinner/Spinner';

interface ChartPanelProps {
  readonly chart: ChartController;
  readonly fill?: boolean;
  /** The candles can't be had at the moment; they are asked for again by themselves. */
  readonly isFailed: boolean;
  /** Beside the times: in a corner of the chart it would hide a price. */
  readonly children?: ReactNode;
}

/** The chart with what stands behind it and what floats over it. */
export function ChartPanel({ chart, children, fill = false, isFailed }: ChartPanelProps) {
  const t = useText();
  const isInHistory = useStore(chart.state, (state) => state.isInHistory);
  return (
    <Chart chart={chart} fill={fill} background={<Watermark />}>
      <LoadingSign chart={chart} isFailed={isFailed} />
      <div className="absolute top-full left-0.5">{children}</div>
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
    className="absolute bottom-8 left-8 flex items-center gap-1.5 font-bold text-14 opacity-15 grayscale"
  >
    <BrandMark size={18} />
    Tembix
  </span>
);

/** In the middle for the first candles; at the left edge for older ones, where they will appear. */
function LoadingSign({ chart, isFailed }: Pick<ChartPanelProps, 'chart' | 'isFailed'>) {
  const t = useText();
  const state = useStore(chart.state, ({ request }) => request.state);
  const isEmpty = useStore(chart.state, ({ request }) => request.before === null);
  if (isFailed && isEmpty) {
    return (
      <p className="!pointer-events-none absolute inset-0 grid place-items-center">
        <span className="rounded-lg bg-fill px-3 py-2 text-12">{t('kline_retrying')}</span>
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
