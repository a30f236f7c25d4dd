/*
 * Recalculates the candles from index `from` on and replaces that part of a series kept between
 * updates. Each candle needs the derived one before it, so the loop runs from old to new and hands
 * each result on.
 */
import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import type { CandleIndex, Value } from '../units';
import type { DerivedCandles } from './ChartType';

/**
 * Derives Heikin Ashi candles: averages that make trends easier to see. Each candle opens in the
 * middle of the previous body.
 */
export function deriveHeikinAshi(): DerivedCandles {
  const series = new CandleSeries();
  return {
    series,
    update(market, from) {
      const candles: CandleModel[] = [];
      // Resumes from the derived candle, not the market's, so the series must already reach `from
      // - 1`.
      let previous =
        from > 0 ? { open: series.open[from - 1], close: series.close[from - 1] } : null;
      for (const model of market.models.slice(from)) {
        const candle = averagePrices(model, previous as Body | null);
        previous = candle;
        const { close, high, low, open } = candle;
        const prices = { open, high, low, close };
        const texts = Object.entries(prices).map(([name, price]) => [name, String(price)]);
        // Time and volume stay those of the market; only the four prices are replaced, as text.
        candles.push({ ...model, ...Object.fromEntries(texts) });
      }
      return series.replaceFrom(from as CandleIndex, candles);
    },
  };
}

interface Body {
  readonly open: Value;
  readonly close: Value;
}

function averagePrices(model: CandleModel, previous: Body | null) {
  const [first, highest, lowest, last] = [model.open, model.high, model.low, model.close].map(
    Number,
  ) as [Value, Value, Value, Value];
  // A first candle with open 10, high 16, low 8 and close 12 gets open 11 and close 11.5; the next
  // opens at 11.25.
  const open = previous ? (previous.open + previous.close) / 2 : (first + last) / 2;
  const close = (first + highest + lowest + last) / 4;
  return {
    open,
    close,
    high: Math.max(highest, open, close),
    low: Math.min(lowest, open, close),
  };
}
