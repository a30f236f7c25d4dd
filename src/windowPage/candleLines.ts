import type { WindowCandle } from './protocol';

export const CHART_SIZE = [216, 56] as const;

const [WIDTH, HEIGHT] = CHART_SIZE;
/** Number of candles in the chart, the same as the app sends. */
const CANDLE_COUNT = 36;

/**
 * Returns the SVG paths of the rising and the falling candles. `candles` starts with the newest
 * one, which is drawn at the right edge.
 */
export function candleLines(candles: readonly WindowCandle[]): { rise: string; fall: string } {
  const visibleCandles = candles.slice(0, CANDLE_COUNT).reverse();
  const high = Math.max(...visibleCandles.map((candle) => candle.high));
  const low = Math.min(...visibleCandles.map((candle) => candle.low));
  const yOf = (price: number) =>
    high > low ? 1 + ((high - price) / (high - low)) * (HEIGHT - 2) : HEIGHT / 2;
  const step = WIDTH / CANDLE_COUNT;
  const lines = { rise: '', fall: '' };
  for (const [index, candle] of visibleCandles.entries()) {
    const x = (index + 0.5) * step;
    const [top, bottom] = [
      Math.max(candle.open, candle.close),
      Math.min(candle.open, candle.close),
    ];
    // A candle whose price hasn't changed is still visible as a line.
    const height = Math.max(yOf(bottom) - yOf(top), 1);
    const wick = `M${x} ${yOf(candle.high)}V${yOf(candle.low)}`;
    const body = `M${x - step * 0.3} ${yOf(top)}h${step * 0.6}v${height}h${-step * 0.6}z`;
    lines[candle.close >= candle.open ? 'rise' : 'fall'] += wick + body;
  }
  return lines;
}
