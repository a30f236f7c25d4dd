import { Maximize, Maximize2, Minimize2 } from 'lucide-react';
import type { RefObject } from 'react';
import type { Listed } from '@/data/markets';
import { push } from '@/navigation';
import { useText } from '@/texts';
import type { ChartController } from '@/ui-kit/chart';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ChartPanel } from './ChartPanel';
import { IndicatorBar } from './IndicatorBar';
import { IntervalBar, ResetButton } from './IntervalBar';
import { useCandles } from './useCandles';
import { useEnlargedChart } from './useEnlargedChart';
import { useMarkedTrades } from './useTradeMarks';

interface ChartSectionProps extends Listed {
  readonly ref: RefObject<HTMLElement | null>;
  readonly chart: ChartController;
  /** The chart has the page to itself. */
  readonly isEnlarged: boolean;
  readonly onEnlarge: (enlarged: boolean) => void;
}

/** The chart with its intervals above and its indicators below. */
export function ChartSection({ chart, isEnlarged, onEnlarge, ref, ...listed }: ChartSectionProps) {
  const t = useText();
  const candles = useCandles(chart, listed);
  useMarkedTrades(chart, listed);
  useEnlargedChart(chart, ref, isEnlarged);
  return (
    <section ref={ref}>
      <IntervalBar>
        <ResetButton chart={chart} />
        <IconButton
          icon={Maximize}
          size="small"
          label={t('kline_fullScreen')}
          onClick={() => openLandscape(chart, listed)}
          className="text-secondary"
        />
      </IntervalBar>
      <ChartPanel chart={chart} candles={candles}>
        <IconButton
          icon={isEnlarged ? Minimize2 : Maximize2}
          size="small"
          filled
          label={t(isEnlarged ? 'kline_shrink' : 'kline_enlarge')}
          onClick={() => onEnlarge(!isEnlarged)}
          className={isEnlarged ? 'text-accent' : 'text-secondary'}
        />
      </ChartPanel>
      <IndicatorBar chart={chart} />
    </section>
  );
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    klineChart: ChartController;
  }
}

/** The same chart on the whole screen. The page below leaves at once: a chart is in one place at a time. */
const openLandscape = (chart: ChartController, { market, symbol }: Listed) =>
  push('/landscapeKlineScreen', { chart, symbolType: market, symbol }, { animated: false });
