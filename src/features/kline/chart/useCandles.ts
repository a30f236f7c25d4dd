import { useEffect, useState } from 'react';
import { type Listed, useSymbol } from '@/data/markets';
import type { ChartController, TimeBar } from '@/ui-kit/chart';
import type { PriceKind } from '../settings/priceKind';
import { CandleFeed } from './CandleFeed';

const PAGE = 300;

interface Candles extends Listed {
  readonly interval: TimeBar;
  readonly price: PriceKind;
}

/** Shows these candles on the chart and keeps them live. Answers whether they can't be had now. */
export function useCandles(
  chart: ChartController,
  { market, symbol, interval, price }: Candles,
): boolean {
  const [isFailed, setFailed] = useState(false);
  const precision = useSymbol(market, symbol)?.pricePrecision;
  useEffect(() => {
    // Neither prices nor volumes can be written before the symbol is known.
    if (precision === undefined) return;
    const feed = new CandleFeed(chart, {
      source: { market, symbol, interval: interval.bar, price },
      request: {
        instId: `${market}-${symbol}-${price}`,
        after: null,
        before: null,
        timeBar: interval,
        limit: PAGE,
        precision,
        state: 'none',
      },
      onFailed: setFailed,
    });
    return () => feed.close();
  }, [chart, market, symbol, interval, price, precision]);
  return isFailed;
}
