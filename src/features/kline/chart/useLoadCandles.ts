import { useLayoutEffect, useRef, useState } from 'react';
import { fetchCandles, followCandles, type SymbolRef } from '@/data/markets';
import { CandleFeed, type ChartController, INITIAL_CANDLE_COUNT } from '@/ui-kit/chart';
import { chartId, latestPriceDecimals, useCandleChoice } from './useCandleChoice';

/** Whether a chart's candles could be loaded, for the components around the chart. */
export interface CandleErrorState {
  /** Whether loading has failed. The candles are requested again automatically. */
  readonly isFailed: boolean;
  /** Requests the candles again immediately. */
  readonly retry: () => void;
}

/**
 * Loads a symbol's candles into the chart, in the interval and price kind that the user has chosen,
 * and keeps them up to date.
 */
export function useLoadCandles(
  chart: ChartController,
  { market, symbol }: SymbolRef,
): CandleErrorState {
  const feed = useRef<CandleFeed>(null);
  const [isFailed, setFailed] = useState(false);
  const { interval, isSymbolLoaded, listedPrecision, price } = useCandleChoice({ market, symbol });
  // A layout effect, so that candles that were requested in advance are in the first frame.
  useLayoutEffect(() => {
    if (!isSymbolLoaded) return;
    const precision = listedPrecision ?? latestPriceDecimals({ market, symbol });
    const source = { market, symbol, interval: interval.bar, price } as const;
    const newFeed = new CandleFeed(chart, {
      dataSource: {
        fetch: (page) => fetchCandles(source, page),
        follow: (onCandle) => followCandles(source, onCandle),
      },
      request: {
        instId: chartId(source),
        after: null,
        before: null,
        timeBar: interval,
        limit: INITIAL_CANDLE_COUNT,
        precision,
        state: 'none',
      },
      onFailureChange: setFailed,
    });
    feed.current = newFeed;
    return () => {
      newFeed.close();
      setFailed(false);
    };
  }, [chart, market, symbol, interval, price, isSymbolLoaded, listedPrecision]);
  return { isFailed, retry: () => feed.current?.retry() };
}
