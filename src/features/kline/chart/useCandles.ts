import { useLayoutEffect, useRef, useState } from 'react';
import { fetchCandles, followCandles, type Listed } from '@/data/markets';
import { CandleFeed, type ChartController, FIRST_CANDLES } from '@/ui-kit/chart';
import { chartId, sentPrecision, useShownCandles } from './useShownCandles';

/** What the view of a chart needs to know of its candles. */
export interface CandleState {
  /** Their history can't be had at the moment; it is asked for again by itself. */
  readonly isFailed: boolean;
  /** Asks at once. */
  readonly retry: () => void;
}

/**
 * Shows a symbol's candles, of the interval and the price that the user has chosen, and keeps them
 * live.
 */
export function useCandles(chart: ChartController, { market, symbol }: Listed): CandleState {
  const feed = useRef<CandleFeed>(null);
  const [isFailed, setFailed] = useState(false);
  const { interval, isKnown, listedPrecision, price } = useShownCandles({ market, symbol });
  // Before the page is drawn: candles that were asked for at the tap are in its first picture.
  useLayoutEffect(() => {
    if (!isKnown) return;
    const precision = listedPrecision ?? sentPrecision({ market, symbol });
    const source = { market, symbol, interval: interval.bar, price } as const;
    const started = new CandleFeed(chart, {
      supply: {
        fetch: (page) => fetchCandles(source, page),
        follow: (onCandle) => followCandles(source, onCandle),
      },
      request: {
        instId: chartId(source),
        after: null,
        before: null,
        timeBar: interval,
        limit: FIRST_CANDLES,
        precision,
        state: 'none',
      },
      onFailed: setFailed,
    });
    feed.current = started;
    return () => {
      started.close();
      setFailed(false);
    };
  }, [chart, market, symbol, interval, price, isKnown, listedPrecision]);
  return { isFailed, retry: () => feed.current?.retry() };
}
