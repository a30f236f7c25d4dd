/*
 * Puts together the chart of a symbol and the controls around it, and starts the hooks that fill
 * the chart. The controller comes from the parent and is shared by the hooks, the bars and the
 * panel, so they all act on the same chart. Whether the chart is enlarged is the parent's state
 * too: the button only reports the wish, and the height changes when the new value comes back as a
 * prop.
 */
import { Maximize, Maximize2, Minimize2 } from 'lucide-react';
import type { RefObject } from 'react';
import type { SymbolRef } from '@/data/markets';
import { push } from '@/navigation';
import { useText } from '@/texts';
import type { ChartController } from '@/ui-kit/chart';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ChartPanel } from './ChartPanel';
import { IndicatorBar } from './IndicatorBar';
import { IntervalBar, ResetChartButton } from './IntervalBar';
import { useEnlargedChart } from './useEnlargedChart';
import { useLoadCandles } from './useLoadCandles';
import { useShowTradeMarks } from './useTradeMarks';

interface ChartSectionProps extends SymbolRef {
  /**
   * Has to be on the element that holds the bars as well as the chart: useEnlargedChart subtracts
   * the candles' height from its height to find out how much room the rest needs.
   */
  readonly ref: RefObject<HTMLElement | null>;
  readonly chart: ChartController;
  /** Whether the chart fills the page. */
  readonly isEnlarged: boolean;
  readonly onEnlarge: (enlarged: boolean) => void;
}

/** Chart with interval buttons above and indicator buttons below. */
export function ChartSection({
  chart,
  isEnlarged,
  onEnlarge,
  ref,
  ...symbolRef
}: ChartSectionProps) {
  const t = useText();
  // The rest object is new on each render. That doesn't restart the loading, because the hook's
  // effect depends on the market and symbol strings in it.
  const errorState = useLoadCandles(chart, symbolRef);
  useShowTradeMarks(chart, symbolRef);
  useEnlargedChart(chart, ref, isEnlarged);
  return (
    <section ref={ref}>
      <IntervalBar>
        <ResetChartButton chart={chart} />
        <IconButton
          icon={Maximize}
          size="small"
          label={t('kline_fullScreen')}
          onClick={() => openLandscape(chart, symbolRef)}
          className="text-secondary"
        />
      </IntervalBar>
      <ChartPanel chart={chart} errorState={errorState}>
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

/**
 * Adds an entry to an interface of the navigation module by declaration merging. It affects type
 * checking only and leaves nothing at runtime.
 */
declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    klineChart: ChartController;
  }
}

/**
 * Moves the chart to a full-screen page. Not animated, because both pages would be visible, and the
 * chart can only be in one of them.
 */
const openLandscape = (chart: ChartController, { market, symbol }: SymbolRef) =>
  push('/landscapeKlineScreen', { chart, symbolType: market, symbol }, { animated: false });
