import type { Listed } from '@/data/markets';
import type { ChartController } from '@/ui-kit/chart';
import { useInterval } from '../settings/interval';
import { usePriceKind } from '../settings/priceKind';
import { ChartPanel } from './ChartPanel';
import { IndicatorBar } from './IndicatorBar';
import { IntervalBar } from './IntervalBar';
import { useCandles } from './useCandles';

interface ChartSectionProps extends Listed {
  readonly chart: ChartController;
}

export function ChartSection({ chart, market, symbol }: ChartSectionProps) {
  const kind = usePriceKind();
  const price = market === 'future' ? kind : 'latest';
  const isFailed = useCandles(chart, { market, symbol, interval: useInterval(), price });
  return (
    <section>
      <IntervalBar onFullScreen={() => {}} />
      <ChartPanel chart={chart} isFailed={isFailed} />
      <IndicatorBar chart={chart} />
    </section>
  );
}
