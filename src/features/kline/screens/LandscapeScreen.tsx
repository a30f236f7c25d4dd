/*
 * Lays out one symbol's chart over the whole page: price header with a close button, interval bar,
 * then the chart with the indicator bar beside it. The chart controller comes in as a screen
 * parameter and is handed to candle loading, trade marks, the panel and the bars, so they all act
 * on the same chart. Loading reports its error state back here, and the panel displays it.
 */
import { X } from 'lucide-react';
import { useEffect } from 'react';
import { pop, type ScreenProps } from '@/navigation';
import { enterLandscape, exitLandscape } from '@/platform/landscape';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { ConnectionNotice } from '@/views/markets';
import { ChartPanel } from '../chart/ChartPanel';
import { IndicatorBar } from '../chart/IndicatorBar';
import { IntervalBar, ResetChartButton } from '../chart/IntervalBar';
import { useLoadCandles } from '../chart/useLoadCandles';
import { useShowTradeMarks } from '../chart/useTradeMarks';
import { WidePriceHeader } from '../header/WidePriceHeader';

const ALWAYS = true;

/** Full-screen chart in landscape orientation. */
export function LandscapeScreen({
  chart,
  symbolType: market,
  symbol,
}: ScreenProps<'/landscapeKlineScreen'>) {
  const t = useText();
  const symbolRef = { market, symbol };
  const errorState = useLoadCandles(chart, symbolRef);
  useShowTradeMarks(chart, symbolRef);
  // Only leaves the page. The orientation is restored by the effect's cleanup, so it is also
  // restored when the screen unmounts in some other way.
  const close = () => pop({ animated: false });
  // Active for as long as the screen is mounted, so going back does the same as the close button.
  useBackHandler(ALWAYS, close);
  useEffect(() => {
    void enterLandscape();
    return () => void exitLandscape();
  }, []);
  return (
    <main className="flex h-full flex-col bg-page pt-(--inset-top) pr-(--inset-right) pb-(--inset-bottom) pl-(--inset-left)">
      <div className="flex shrink-0 items-center gap-4 ps-4 pt-1.5 pe-3">
        <WidePriceHeader {...symbolRef} />
        <IconButton icon={X} label={t('kit_close')} onClick={close} />
      </div>
      <IntervalBar short>
        <ResetChartButton chart={chart} />
      </IntervalBar>
      <div className="flex min-h-0 flex-1">
        <div className="relative min-w-0 flex-1">
          <ChartPanel fill chart={chart} errorState={errorState} />
          <ConnectionNotice market={market} className="bottom-8" />
        </div>
        <IndicatorBar upright chart={chart} />
      </div>
    </main>
  );
}
