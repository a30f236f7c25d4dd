import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { Chart, type ChartController } from '@/ui-kit/chart';
import { CandleSign, ToNewest, Watermark } from './ChartSigns';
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
  const isInHistory = useStore(chart.state, (state) => state.isInHistory);
  const loading = useStore(chart.state, ({ request }) => request.state);
  const isEmpty = useStore(chart.state, ({ request }) => request.before === null);
  const height = useStore(chart.state, ({ size }) => size.height);
  return (
    <Chart chart={chart} fill={fill} background={<Watermark />}>
      <CandleSign candles={candles} loading={loading} isEmpty={isEmpty} height={height} />
      <div className="absolute bottom-1 left-1">{children}</div>
      {isInHistory && <ToNewest onClick={() => chart.view.resetToLatest()} />}
    </Chart>
  );
}
