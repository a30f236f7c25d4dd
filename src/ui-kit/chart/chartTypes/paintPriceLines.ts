import type { Plot } from '../paint/Plot';
import type { CandleIndex, Px, Value } from '../units';

/**
 * Paints bricks or line-break lines over the full width of their slots, so that they form steps.
 */
export function paintBricks(plot: Plot) {
  const { close, open } = plot.scene.candles;
  const { scale } = plot.pane;
  const width = plot.scene.time.slot - 1 / plot.pen.ratio;
  plot.inCandleColours((index) => {
    const [from, to] = [scale.yOf(open[index] as Value), scale.yOf(close[index] as Value)];
    plot.bar(index, Math.min(from, to), Math.max(from, to, Math.min(from, to) + 1), width);
  });
}

const THIN: Px = 1;
const THICK: Px = 3;

/**
 * Paints Kagi lines: thick once the price has exceeded the previous high, thin once it has fallen
 * below the previous low.
 */
export function paintKagiLines(plot: Plot) {
  const { candles, end, first, time } = plot.scene;
  const { longColor, shortColor } = plot.scene.config.setting;
  const { ctx } = plot.pen;
  let isThick = (candles.close[0] as Value) >= (candles.open[0] as Value);
  const stroke = (from: readonly [Px, Value], to: readonly [Px, Value]) => {
    ctx.beginPath();
    for (const [x, price] of [from, to]) ctx.lineTo(x, plot.pane.scale.yOf(price));
    ctx.strokeStyle = isThick ? longColor : shortColor;
    ctx.lineWidth = isThick ? THICK : THIN;
    ctx.lineCap = 'square';
    ctx.stroke();
    ctx.lineCap = 'butt';
  };
  const last = Math.min(end, candles.length - 1);
  for (let index = 0; index <= last; index++) {
    const isInView = index >= first - 1;
    const x = time.xOf(index);
    const [from, to] = [candles.open[index] as Value, candles.close[index] as Value];
    const limit = thicknessLimitOf(plot, index);
    const isCrossed = limit !== null && (to > from ? to > limit : to < limit);
    if (isInView) stroke([x, from], [x, isCrossed ? limit : to]);
    if (isCrossed) isThick = to > from;
    if (isInView && isCrossed) stroke([x, limit], [x, to]);
    if (isInView && index < last) stroke([x, to], [time.xOf(index + 1), to]);
  }
}

/**
 * Returns the price at which the thickness changes: the previous high for a rising line, the
 * previous low for a falling one.
 */
const thicknessLimitOf = ({ scene }: Plot, index: CandleIndex): Value | null =>
  index < 2 ? null : (scene.candles.close[index - 2] as Value);

/**
 * Paints a point-and-figure chart: columns of crosses for rising prices, and of circles for falling
 * ones.
 */
export function paintPointAndFigure(plot: Plot, size: Value) {
  const { ctx } = plot.pen;
  const { candles, config, time } = plot.scene;
  const { scale } = plot.pane;
  const height = Math.abs(scale.yOf(0) - scale.yOf(size));
  const radius = { x: config.setting.candleWidth * 0.45, y: height * 0.4 };
  ctx.lineWidth = Math.max(1, Math.min(radius.x, radius.y) / 3);
  plot.inCandleColours((index, rising) => {
    const x = time.xOf(index);
    ctx.beginPath();
    for (
      let price = candles.low[index] as Value;
      price < (candles.high[index] as Value) + size / 2;
      price += size
    ) {
      const y = scale.yOf(price);
      if (rising) {
        ctx.moveTo(x - radius.x, y - radius.y);
        ctx.lineTo(x + radius.x, y + radius.y);
        ctx.moveTo(x - radius.x, y + radius.y);
        ctx.lineTo(x + radius.x, y - radius.y);
      } else {
        ctx.moveTo(x + radius.x, y);
        ctx.ellipse(x, y, radius.x, radius.y, 0, 0, 2 * Math.PI);
      }
    }
    ctx.stroke();
  });
}
