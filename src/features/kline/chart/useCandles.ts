import { useLayoutEffect, useRef, useState } from 'react';
import { fetchCandles, followCandles, type Listed, latestTicker, useSymbol } from '@/data/markets';
import { useChoice } from '@/platform/storage';
import { CandleFeed, type ChartController } from '@/ui-kit/chart';
import { useInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';
import { FIRST_CANDLES } from './askForCandles';

/** What the view of a chart needs to know of its candles. */
export interface CandleState {
  /** Their history can't be had at the moment; it is asked for again by itself. */
  readonly isFailed: boolean;
  /** Asks at once. */
  readonly retry: () => void;
}

/** Some contracts come without: their prices have as many decimals as the exchange sends. */
const sentPrecision = (listed: Listed) => latestTicker(listed)?.close.split('.')[1]?.length ?? 2;

/**
 * Shows a symbol's candles, of the interval and the price that the user has chosen, and keeps them
 * live.
 */
export function useCandles(chart: ChartController, { market, symbol }: Listed): CandleState {
  const feed = useRef<CandleFeed>(null);
  const [isFailed, setFailed] = useState(false);
  const interval = useInterval();
  const kind = useChoice(priceKind);
  const price = market === 'future' ? kind : 'latest';
  const known = useSymbol(market, symbol);
  const isKnown = known !== undefined;
  const listedPrecision = known?.pricePrecision;
  // Before the page is drawn: candles that were asked for at the tap are in its first picture.
  useLayoutEffect(() => {
    // Neither prices nor volumes can be written before the symbol is known.
    if (!isKnown) return;
    const precision = listedPrecision ?? sentPrecision({ market, symbol });
    const source = { market, symbol, interval: interval.bar, price } as const;
    const started = new CandleFeed(chart, {
      supply: {
        fetch: (page) => fetchCandles(source, page),
        follow: (onCandle) => followCandles(source, onCandle),
      },
      request: {
        instId: `${market}-${symbol}-${price}`,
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
