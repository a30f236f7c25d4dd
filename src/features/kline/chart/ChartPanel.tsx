import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { Chart, type ChartController } from '@/ui-kit/chart';
import { CandleStatus, ToNewestButton, Watermark } from './ChartOverlays';
import type { CandleErrorState } from './useLoadCandles';

interface ChartPanelProps {
  readonly chart: ChartController;
  readonly fill?: boolean;
  readonly errorState: CandleErrorState;
  /** Displayed in the lower left corner of the candles. */
  readonly children?: ReactNode;
}

/** Chart with its watermark, loading state and buttons. */
export function ChartPanel({ chart, children, fill = false, errorState }: ChartPanelProps) {
  const isScrolledBack = useStore(chart.state, (state) => state.isScrolledBack);
  const loading = useStore(chart.state, ({ request }) => request.state);
  // `before` is null until the first candles are loaded.
  const isEmpty = useStore(chart.state, ({ request }) => request.before === null);
  const height = useStore(chart.state, ({ size }) => size.height);
  return (
    <Chart chart={chart} fill={fill} background={<Watermark />}>
      <CandleStatus errorState={errorState} loading={loading} isEmpty={isEmpty} height={height} />
      <div className="absolute bottom-1 left-1">{children}</div>
      {isScrolledBack && <ToNewestButton onClick={() => chart.viewport.resetToLatest()} />}
    </Chart>
  );
}
