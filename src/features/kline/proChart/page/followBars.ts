import type { LiveBar } from '@/chartPage/protocol';
import { type CandleSource, followCandles } from '@/data/markets';
import type { CandleListener } from '@/ui-kit/chart';

/** So often at most: a busy market changes its price for each of a hundred trades a second. */
const PAUSE_MS = 100;

/** Hands on the newest candle as it changes. Answers how to stop. */
export function followBars(source: CandleSource, send: (bar: LiveBar) => void): () => void {
  const paced = paceBars(send);
  const stop = followCandles(source, paced.take);
  return () => {
    stop();
    paced.stop();
  };
}

/** What comes during a pause waits for its end, so that the last price of each candle always arrives. */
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
