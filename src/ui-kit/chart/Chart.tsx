import { type ReactNode, useEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { useTheme } from '../theme';
import type { ChartController } from './ChartController';
import { ChartView } from './ChartView';
import { currentChartTheme } from './createChart';

interface ChartProps {
  chart: ChartController;
  /** Takes the height of the element around it; otherwise the chart is as high as its panes. */
  fill?: boolean;
  /** Behind the candles: a watermark. */
  background?: ReactNode;
  /** Over the candles: buttons and the sign of loading. */
  children?: ReactNode;
}

/** Shows a chart. What it holds, and what can be done with it, is the controller's. */
export function Chart({ background, chart, children, fill = false }: ChartProps) {
  const host = useRef<HTMLDivElement>(null);
  const look = useTheme();
  const t = useText();
  const height = useStore(chart.state, ({ mainHeight }) => mainHeight);

  useEffect(() => chart.settings.reload(), [chart]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the colours are read from the page.
  useEffect(() => chart.settings.applyTheme(currentChartTheme()), [chart, look]);

  useEffect(() => {
    if (!host.current) return;
    const view = new ChartView(host.current, chart, fill);
    return () => view.close();
  }, [chart, fill]);

  return (
    <div className={`relative ${fill ? 'h-full' : ''}`}>
      <div className="absolute inset-x-0 top-0" style={{ height }}>
        {background}
      </div>
      <div
        ref={host}
        // Canvases write from where the page's language begins.
        dir="ltr"
        role="img"
        aria-label={t('kline_chart')}
        className={`relative touch-pan-y select-none overflow-hidden ${fill ? 'h-full' : ''}`}
      />
      <div
        className="pointer-events-none absolute inset-x-0 top-0 *:pointer-events-auto"
        style={{ height }}
      >
        {children}
      </div>
    </div>
  );
}
