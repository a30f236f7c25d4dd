import { type ReactNode, useEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { useTheme } from '../theme';
import type { ChartController } from './ChartController';
import { ChartView } from './ChartView';
import { currentChartTheme } from './createChart';

interface ChartProps {
  chart: ChartController;
  /**
   * Whether the chart fills the height of its parent element. Otherwise, its panes determine its
   * height.
   */
  fill?: boolean;
  /** Displayed behind the candles, for example a watermark. */
  background?: ReactNode;
  /** Displayed over the candles, for example buttons or a loading indicator. */
  children?: ReactNode;
}

/** Displays a chart. The candles, settings and scroll position are in the `ChartController`. */
export function Chart({ background, chart, children, fill = false }: ChartProps) {
  const host = useRef<HTMLDivElement>(null);
  const theme = useTheme();
  const t = useText();
  const height = useStore(chart.state, ({ mainHeight }) => mainHeight);

  useEffect(() => chart.settings.reload(), [chart]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the colours are read from the page.
  useEffect(() => chart.settings.applyTheme(currentChartTheme()), [chart, theme]);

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
        // On a right-to-left page, a canvas aligns texts at their right end by default.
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
