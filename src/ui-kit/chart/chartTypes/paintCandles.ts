import type { Plot } from '../paint/Plot';
import type { CandleIndex, Value } from '../units';

/** Level strokes to both sides of an upright one: where it opened and where it closed. */
export function paintBars(plot: Plot) {
  const { ctx } = plot.pen;
  const { candles, config, time } = plot.scene;
  const { scale } = plot.pane;
  const thickness = plot.pen.thickness(config.setting.candleLineWidth);
  const reach = config.setting.candleWidth / 2;
  const snap = (y: number) => plot.pen.snap(y - thickness / 2);
  plot.inCandleColours((index) => {
    const x = time.xOf(index);
    plot.bar(
      index,
      scale.yOf(candles.high[index] as Value),
      scale.yOf(candles.low[index] as Value),
    );
    ctx.fillRect(x - reach, snap(scale.yOf(candles.open[index] as Value)), reach, thickness);
    ctx.fillRect(x, snap(scale.yOf(candles.close[index] as Value)), reach, thickness);
  });
}

/** Compared with the close before, as the volume of money would. */
const risesFrom = ({ scene }: Plot) => {
  const { close, open } = scene.candles;
  return (index: CandleIndex) =>
    (close[index] as Value) >= ((close[index - 1] ?? open[index]) as Value);
};

/** Hollow where the price rose within the candle, in the colour of the way from the last one. */
export function paintHollowCandles(plot: Plot) {
  const { close, high, low, open } = plot.scene.candles;
  const { candleWidth } = plot.scene.config.setting;
  const { scale } = plot.pane;
  plot.inTwoColours(risesFrom(plot), (index) => {
    const [from, to] = [open[index] as Value, close[index] as Value];
    const [top, bottom] = [Math.max(from, to), Math.min(from, to)].map((price) => scale.yOf(price));
    if (top === undefined || bottom === undefined) return;
    plot.bar(index, scale.yOf(high[index] as Value), top);
    plot.bar(index, bottom, scale.yOf(low[index] as Value));
    plot.bar(index, top, Math.max(bottom, top + 1), candleWidth, to > from);
  });
}

/** From the bottom up to the closing price. */
export function paintColumns(plot: Plot) {
  const { close } = plot.scene.candles;
  const { candleWidth } = plot.scene.config.setting;
  const { rect, scale } = plot.pane;
  plot.inTwoColours(risesFrom(plot), (index) =>
    plot.bar(index, scale.yOf(close[index] as Value), rect.bottom, candleWidth),
  );
}

/** From the lowest price to the highest. */
export function paintRanges(plot: Plot) {
  const { high, low } = plot.scene.candles;
  const { candleWidth } = plot.scene.config.setting;
  const { scale } = plot.pane;
  plot.inCandleColours((index) => {
    const top = scale.yOf(high[index] as Value);
    plot.bar(index, top, Math.max(scale.yOf(low[index] as Value), top + 1), candleWidth);
  });
}
