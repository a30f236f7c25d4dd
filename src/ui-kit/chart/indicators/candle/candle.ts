/*
 * Paints the price itself, reading the candles directly instead of calculating columns of its own.
 * The interval decides the form: an intraday chart gets a filled line of closing prices, other
 * charts get candles with marks for the extremes on top. The pane is fitted to the highs and lows
 * in both cases.
 */
import { withAlpha } from '../../config/colour';
import type { Plot } from '../../paint/Plot';
import type { Value } from '../../units';
import type { IndicatorSpec } from '../Indicator';
import { type CandleIndicatorConfig, defaultCandleConfig } from './candleConfig';
import { paintExtremeMarks } from './paintExtremeMarks';

/** Candles, or a line of closing prices if the interval is `intraDay`. */
export const candle: IndicatorSpec<CandleIndicatorConfig> = {
  key: { id: 'candle', label: 'Candle' },
  defaults: defaultCandleConfig,
  columnCount: () => 0,
  calculate() {},
  columnsToFit: ({ candles }) => [candles.high, candles.low],
  paint(plot, _, config) {
    if (plot.scene.request.timeBar.intraDay) return paintCloseLine(plot);
    paintCandles(plot);
    paintExtremeMarks(plot, config);
  },
};

function paintCandles(plot: Plot) {
  const { close, high, low, open } = plot.scene.candles;
  const { candleWidth, minCandleHeight } = plot.scene.config.setting;
  const { scale } = plot.pane;
  const minHeight = plot.pen.thickness(minCandleHeight);
  // Candles too narrow for a body are painted as a wick alone, which then needs the minimum height
  // itself to stay visible.
  const hasBodies = plot.isWiderThanWick(candleWidth);
  plot.inCandleColours((index, rising) => {
    const top = scale.yOf(high[index] as Value);
    const bottom = scale.yOf(low[index] as Value);
    plot.bar(index, top, hasBodies ? bottom : Math.max(bottom, top + minHeight));
    if (!hasBodies) return;
    const from = scale.yOf(open[index] as Value);
    const to = scale.yOf(close[index] as Value);
    // Keep a candle visible if it closes at its opening price.
    const end = Math.abs(to - from) < minHeight ? from + (rising ? -minHeight : minHeight) : to;
    plot.bar(index, from, end, candleWidth);
  });
}

/** Paints the closing prices as a line, over an area that fades towards the bottom. */
function paintCloseLine(plot: Plot) {
  const { ctx } = plot.pen;
  const { candles, config, end, first, time } = plot.scene;
  const { candleLineWidth, indraTodayCloseColor: colour } = config.setting;
  const { bottom, top } = plot.pane.rect;
  plot.line(candles.close, colour, candleLineWidth);
  // Continues the path left by `plot.line`, so no new path may begin in between. The two corners
  // lie below the ends of the line, one candle outside the visible ones where such a candle
  // exists, and filling closes the shape.
  ctx.lineTo(time.xOf(Math.min(end, candles.length - 1)), bottom);
  ctx.lineTo(time.xOf(Math.max(first - 1, 0)), bottom);
  const fade = ctx.createLinearGradient(0, top, 0, bottom);
  fade.addColorStop(0, withAlpha(colour, 0.4));
  fade.addColorStop(1, withAlpha(colour, 0));
  ctx.fillStyle = fade;
  ctx.fill();
}
