import { X } from 'lucide-react';
import { useEffect } from 'react';
import { type PageArguments, pop } from '@/navigation';
import { turnSideways, turnUpright } from '@/platform/landscape';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { ConnectionNotice } from '@/views/markets';
import { ChartPanel } from '../chart/ChartPanel';
import { IndicatorBar } from '../chart/IndicatorBar';
import { IntervalBar, ResetButton } from '../chart/IntervalBar';
import { useCandles } from '../chart/useCandles';
import { useMarkedTrades } from '../chart/useTradeMarks';
import { DayBand } from '../header/DayBand';

/** A chart on the whole screen of a phone that lies on its side. */
export function LandscapeScreen({
  chart,
  symbolType: market,
  symbol,
}: PageArguments<'/landscapeKlineScreen'>) {
  const t = useText();
  const listed = { market, symbol };
  const candles = useCandles(chart, listed);
  useMarkedTrades(chart, listed);
  const close = () => pop({ animated: false });
  useBackHandler(true, close);
  useEffect(() => {
    void turnSideways();
    return () => void turnUpright();
  }, []);
  return (
    <main className="flex h-full flex-col bg-page pt-(--inset-top) pr-(--inset-right) pb-(--inset-bottom) pl-(--inset-left)">
      <div className="flex shrink-0 items-center gap-4 ps-4 pt-1.5 pe-3">
        <DayBand {...listed} />
        <IconButton icon={X} label={t('kit_close')} onClick={close} />
      </div>
      <IntervalBar short>
        <ResetButton chart={chart} />
      </IntervalBar>
      <div className="flex min-h-0 flex-1">
        <div className="relative min-w-0 flex-1">
          <ChartPanel fill chart={chart} candles={candles} />
          <ConnectionNotice market={market} className="bottom-8" />
        </div>
        <IndicatorBar upright chart={chart} />
      </div>
    </main>
  );
}
