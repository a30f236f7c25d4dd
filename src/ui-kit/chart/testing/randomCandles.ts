import type { CandleModel } from '../candles/CandleModel';
import type { Millis } from '../units';

interface RandomCandlesOptions {
  readonly count: number;
  readonly interval?: Millis;
  readonly from?: Millis;
  readonly price?: number;
  readonly decimals?: number;
}

/** Returns a random walk, the oldest candle first. It is the same in every run. */
export function randomCandles(options: RandomCandlesOptions): CandleModel[] {
  const { count, from = Date.UTC(2026, 0, 1), interval = 60_000, decimals = 2 } = options;
  let seed = 7;
  const random = () => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed / 2_147_483_647;
  };
  let price = options.price ?? 64_000;
  const step = () => price * (random() - 0.5) * 0.002;
  return Array.from({ length: count }, (_, index) => {
    const open = price;
    const close = open + step() + step();
    price = close;
    const high = Math.max(open, close) + Math.abs(step());
    const low = Math.min(open, close) - Math.abs(step());
    const volume = 5 + (random() * 40 * (high - low)) / (open * 0.002);
    return {
      time: from + index * interval,
      open: open.toFixed(decimals),
      high: high.toFixed(decimals),
      low: low.toFixed(decimals),
      close: close.toFixed(decimals),
      volume: volume.toFixed(4),
    };
  });
}
