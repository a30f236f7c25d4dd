import type { Plot } from '../paint/Plot';
import type { CandleIndex, Value } from '../units';

/**
 * Paints a vertical line from high to low, with a tick to the left at the opening price and one to
 * the right at the closing price.
 */
export function paintOhlcBars(plot: Plot) {
  const { ctx } = plot.pen;
  const { candles, config, time } = plot.scene;
  const { scale } = plot.pane;
  const thickness = plot.pen.thickness(config.setting.candleLineWidth);
  const tickLength = config.setting.candleWidth / 2;
  const snap = (y: number) => plot.pen.snap(y - thickness / 2);
  plot.inCandleColours((index) => {
    const x = time.xOf(index);
    plot.bar(
      index,
      scale.yOf(candles.high[index] as Value),
      scale.yOf(candles.low[index] as Value),
    );
    ctx.fillRect(
      x - tickLength,
      snap(scale.yOf(candles.open[index] as Value)),
      tickLength,
      thickness,
    );
    ctx.fillRect(x, snap(scale.yOf(candles.close[index] as Value)), tickLength, thickness);
  });
}

/**
 * Returns a function that tells whether a candle has closed at or above the previous closing price.
 */
const createRiseCheck = ({ scene }: Plot) => {
  const { close, open } = scene.candles;
  return (index: CandleIndex) =>
    (close[index] as Value) >= ((close[index - 1] ?? open[index]) as Value);
};

/**
 * Paints a candle hollow if the price rose within it. The colour shows whether the price has risen
 * since the previous candle.
 */
export function paintHollowCandles(plot: Plot) {
  const { close, high, low, open } = plot.scene.candles;
  const { candleWidth } = plot.scene.config.setting;
  const { scale } = plot.pane;
  plot.inTwoColours(createRiseCheck(plot), (index) => {
    const [from, to] = [open[index] as Value, close[index] as Value];
    const [top, bottom] = [Math.max(from, to), Math.min(from, to)].map((price) => scale.yOf(price));
    if (top === undefined || bottom === undefined) return;
    plot.bar(index, scale.yOf(high[index] as Value), top);
    plot.bar(index, bottom, scale.yOf(low[index] as Value));
    const isHollow = to > from;
    plot.bar(index, top, Math.max(bottom, top + 1), candleWidth, isHollow);
  });
}

/** Paints a column from the bottom of the pane up to the closing price. */
export function paintColumns(plot: Plot) {
  const { close } = plot.scene.candles;
  const { candleWidth } = plot.scene.config.setting;
  const { rect, scale } = plot.pane;
  plot.inTwoColours(createRiseCheck(plot), (index) =>
    plot.bar(index, scale.yOf(close[index] as Value), rect.bottom, candleWidth),
  );
}

/** Paints a bar from the lowest to the highest price. */
export function paintHighLowBars(plot: Plot) {
  const { high, low } = plot.scene.candles;
  const { candleWidth } = plot.scene.config.setting;
  const { scale } = plot.pane;
  plot.inCandleColours((index) => {
    const top = scale.yOf(high[index] as Value);
    plot.bar(index, top, Math.max(scale.yOf(low[index] as Value), top + 1), candleWidth);
  });
}
