/*
 * Strokes the closing prices, then extends the same path to the bottom edge and fills it.
 */
import { withAlpha } from '../../config/colour';
import type { Plot } from '../../paint/Plot';

/** The closing prices as a line, over an area that fades towards the bottom. */
export function paintCloseLine(plot: Plot) {
  const { ctx } = plot.pen;
  const { candles, config, end, first, time } = plot.scene;
  const { candleLineWidth, indraTodayCloseColor: colour } = config.setting;
  const { bottom, top } = plot.pane.rect;
  plot.line(candles.close, colour, candleLineWidth * 2);
  // Needs the path that `plot.line` has just begun. The two corners lie below its ends, limited to
  // candles that exist.
  ctx.lineTo(time.xOf(Math.min(end, candles.length - 1)), bottom);
  ctx.lineTo(time.xOf(Math.max(first - 1, 0)), bottom);
  const fade = ctx.createLinearGradient(0, top, 0, bottom);
  fade.addColorStop(0, withAlpha(colour, 0.4));
  fade.addColorStop(1, withAlpha(colour, 0));
  ctx.fillStyle = fade;
  ctx.fill();
}
