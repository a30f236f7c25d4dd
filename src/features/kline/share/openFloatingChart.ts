import { openMarketCard, toWindowSymbol } from '@/data/floatingWindow';
import type { SymbolRef } from '@/data/markets';
import type { ChartController } from '@/ui-kit/chart';
import { chartId } from '../chart/useCandleChoice';
import { getCandleInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

/** Opens the floating window with the last candles of the chart. */
export function openFloatingChart({ market, symbol }: SymbolRef, chart: ChartController) {
  const interval = getCandleInterval();
  const price = market === 'future' ? priceKind.get() : 'latest';
  const source = { market, symbol, interval: interval.bar, price } as const;
  const { request, series } = chart.candles.displayed;
  // The pro chart has its candles in an iframe. In that case, the floating window loads them
  // itself.
  const isDisplayed = request.instId === chartId(source) && request.timeBar.key === interval.key;
  return openMarketCard({
    item: toWindowSymbol({ market, symbol }),
    source,
    timeLabel: interval.showName,
    candles: isDisplayed ? series.models.toReversed() : [],
  });
}
