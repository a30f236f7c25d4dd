import type { Column } from '../candles/CandleSeries';
import { type Colour, withAlpha } from '../config/colour';
import type { Plot } from '../paint/Plot';
import type { Px, Value } from '../units';

const colourOf = ({ scene }: Plot): Colour => scene.config.setting.indraTodayCloseColor;
const widthOf = ({ scene }: Plot): Px => scene.config.setting.candleLineWidth * 2;

export const paintCloseLine = (plot: Plot) =>
  plot.line(plot.scene.candles.close, colourOf(plot), widthOf(plot));

/** Returns where painted lines begin and end: one candle beyond each edge of the visible part. */
function edgesOf({ scene }: Plot) {
  const { candles, end, first, time } = scene;
  return [time.xOf(Math.max(first - 1, 0)), time.xOf(Math.min(end, candles.length - 1))] as const;
}

/** Fills the area between the last painted line and the height `to`. */
function fillTo(plot: Plot, to: Px, colour: CanvasGradient | Colour) {
  const { ctx } = plot.pen;
  const [left, right] = edgesOf(plot);
  ctx.lineTo(right, to);
  ctx.lineTo(left, to);
  ctx.fillStyle = colour;
  ctx.fill();
}

export function paintArea(plot: Plot) {
  const { bottom, top } = plot.pane.rect;
  const fade = plot.pen.ctx.createLinearGradient(0, top, 0, bottom);
  fade.addColorStop(0, withAlpha(colourOf(plot), 0.4));
  fade.addColorStop(1, withAlpha(colourOf(plot), 0));
  paintCloseLine(plot);
  fillTo(plot, bottom, fade);
}

const DOT_RADIUS: Px = 2.5;

export function paintMarkedLine(plot: Plot) {
  const { ctx } = plot.pen;
  const { candles, end, first, time } = plot.scene;
  paintCloseLine(plot);
  ctx.beginPath();
  for (let index = first; index < end; index++) {
    const [x, y] = [time.xOf(index), plot.pane.scale.yOf(candles.close[index] as Value)];
    ctx.moveTo(x + DOT_RADIUS, y);
    ctx.arc(x, y, Math.min(DOT_RADIUS, time.slot / 3), 0, 2 * Math.PI);
  }
  ctx.fillStyle = colourOf(plot);
  ctx.fill();
}

/** Paints the closing prices as steps, each as wide as its candle. */
export function paintSteps(plot: Plot) {
  const { ctx } = plot.pen;
  const { candles, end, first, time } = plot.scene;
  ctx.beginPath();
  for (let index = Math.max(first - 1, 0); index < end; index++) {
    const y = plot.pane.scale.yOf(candles.close[index] as Value);
    ctx.lineTo(time.xOf(index) - time.slot / 2, y);
    ctx.lineTo(time.xOf(index) + time.slot / 2, y);
  }
  ctx.strokeStyle = colourOf(plot);
  ctx.lineWidth = widthOf(plot);
  ctx.lineJoin = 'miter';
  ctx.stroke();
}

/** Paints the closing price between the lines of the highest and the lowest price. */
export function paintHighLowClose(plot: Plot) {
  const { close, high, low } = plot.scene.candles;
  const { longColor, shortColor } = plot.scene.config.setting;
  plot.band(high, close, withAlpha(longColor, 0.2));
  plot.band(close, low, withAlpha(shortColor, 0.2));
  plot.line(high, longColor, widthOf(plot));
  plot.line(low, shortColor, widthOf(plot));
  paintCloseLine(plot);
}

/** Paints the closing price in one colour above the middle of the pane, and in another below. */
export function paintBaseline(plot: Plot) {
  const { area, rect } = plot.pane;
  const { longColor, shortColor } = plot.scene.config.setting;
  const middle = plot.pen.snap((area.top + area.bottom) / 2);
  const paintHalf = (half: { top: Px; bottom: Px }, values: Column, colour: Colour) =>
    plot.pen.clipped({ ...rect, ...half }, () => {
      plot.line(values, colour, widthOf(plot));
      fillTo(plot, middle, withAlpha(colour, 0.15));
    });
  const { close } = plot.scene.candles;
  paintHalf({ top: rect.top, bottom: middle }, close, longColor);
  paintHalf({ top: middle, bottom: rect.bottom }, close, shortColor);
  const { candle } = plot.scene.config;
  plot.pen.lines(
    [
      [
        { x: rect.left, y: middle },
        { x: rect.right, y: middle },
      ],
    ],
    candle.latest.line,
  );
}
