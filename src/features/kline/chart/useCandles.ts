import { useEffect, useState } from 'react';
import { type Listed, useSymbol } from '@/data/markets';
import { useChoice } from '@/platform/storage';
import type { ChartController } from '@/ui-kit/chart';
import { useInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';
import { CandleFeed } from './CandleFeed';

const PAGE = 300;

/**
 * Shows a symbol's candles, of the interval and the price that the user has chosen, and keeps them
 * live. Answers whether they can't be had at the moment.
 */
export function useCandles(chart: ChartController, { market, symbol }: Listed): boolean {
  const [isFailed, setFailed] = useState(false);
  const interval = useInterval();
  const kind = useChoice(priceKind);
  const price = market === 'future' ? kind : 'latest';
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
    return () => {
      feed.close();
      setFailed(false);
    };
  }, [chart, market, symbol, interval, price, precision]);
  return isFailed;
}
