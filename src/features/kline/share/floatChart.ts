import { itemOf, openMarketCard } from '@/data/floatingWindow';
import type { Listed } from '@/data/markets';
import type { ChartController } from '@/ui-kit/chart';
import { chartId } from '../chart/useShownCandles';
import { chosenInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

/** Opens the floating window as a card with the chart's last candles. */
export function floatChart({ market, symbol }: Listed, chart: ChartController) {
  const interval = chosenInterval();
  const price = market === 'future' ? priceKind.get() : 'latest';
  const source = { market, symbol, interval: interval.bar, price } as const;
  const { request, series } = chart.candles.shown;
  // The pro chart keeps its candles on a page of its own: the card loads them itself.
  const isShown = request.instId === chartId(source) && request.timeBar.key === interval.key;
  return openMarketCard({
    item: itemOf({ market, symbol }),
    source,
    timeLabel: interval.showName,
    candles: isShown ? series.models.toReversed() : [],
  });
}
