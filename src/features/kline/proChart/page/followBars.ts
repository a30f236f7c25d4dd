import type { LiveBar } from '@/chartPage/protocol';
import { type CandleSource, followCandles } from '@/data/markets';
import type { CandleListener } from '@/ui-kit/chart';

/**
 * Minimum time between two updates. On a busy market, the price changes a hundred times per second.
 */
const PAUSE_MS = 100;

/**
 * Calls `send` with the newest candle whenever it changes. Returns the function that stops the
 * updates.
 */
export function followBars(source: CandleSource, send: (bar: LiveBar) => void): () => void {
  const paced = paceBars(send);
  const stop = followCandles(source, paced.take);
  return () => {
    stop();
    paced.stop();
  };
}

/**
 * Limits how often candles are sent. Changes during a pause are sent at its end, so that the last
 * price of each candle always arrives.
 */
export function paceBars(send: (bar: LiveBar) => void) {
  const waiting = new Map<number, LiveBar>();
  let pause: ReturnType<typeof setTimeout> | undefined;
  const sendWaiting = () => {
    pause = waiting.size > 0 ? setTimeout(sendWaiting, PAUSE_MS) : undefined;
    for (const bar of waiting.values()) send(bar);
    waiting.clear();
  };
  const take: CandleListener = ({ close, high, low, open, time, volume }, isNew) => {
    const isFirst = isNew || waiting.get(time)?.isFirst === true;
    waiting.set(time, { time, close, open, high, low, volume: Number(volume), isFirst });
    if (pause === undefined) sendWaiting();
  };
  return { take, stop: () => clearTimeout(pause) };
}
