import type { LiveBar } from '@/chartPage/protocol';
import { type CandleSource, followCandles } from '@/data/markets';
import type { CandleListener } from '@/ui-kit/chart';

/**
 * Minimum time between two updates. On a busy market, the price changes a hundred times per second.
 */
const MIN_INTERVAL_MS = 100;

/**
 * Calls `send` with the newest candle whenever it changes. Returns the function that stops the
 * updates.
 */
export function followBars(source: CandleSource, send: (bar: LiveBar) => void): () => void {
  const throttled = throttleBars(send);
  const stop = followCandles(source, throttled.onCandle);
  return () => {
    stop();
    throttled.stop();
  };
}

/**
 * Limits how often candles are sent. Changes during a pause are sent at its end, so that the last
 * price of each candle always arrives.
 */
export function throttleBars(send: (bar: LiveBar) => void) {
  const pending = new Map<number, LiveBar>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const sendPending = () => {
    timer = pending.size > 0 ? setTimeout(sendPending, MIN_INTERVAL_MS) : undefined;
    for (const bar of pending.values()) send(bar);
    pending.clear();
  };
  const onCandle: CandleListener = (
    { close, high, low, open, time, volume },
    isFirstOnConnection,
  ) => {
    const isFirst = isFirstOnConnection || pending.get(time)?.isFirst === true;
    pending.set(time, { time, close, open, high, low, volume: Number(volume), isFirst });
    if (timer === undefined) sendPending();
  };
  return { onCandle, stop: () => clearTimeout(timer) };
}
