import type { Column } from '../candles/CandleSeries';
import { BLACK, type Colour } from '../config/colour';
import type { Pane, Scene } from '../scene/Scene';
import type { CandleIndex, Px, Value } from '../units';
import type { Pen } from './Pen';

/**
 * Slightly below 1: with a rounding error above one pixel, the browser would paint a wide line,
 * which is much slower.
 */
const HAIRLINE = 0.999;

/** Paints on one pane, by the index of candles and by values. */
export class Plot {
  /**
   * Width of the thinnest vertical line of a candle, in physical pixels. Bars are centred on it.
   */
  private readonly wick: number;

  constructor(
    readonly pen: Pen,
    readonly scene: Scene,
    readonly pane: Pane,
  ) {
    const { candleLineWidth, candleWidth } = scene.config.setting;
    const widest = Math.floor(candleWidth * pen.ratio);
    this.wick = Math.max(1, Math.min(Math.round(candleLineWidth * pen.ratio), widest));
  }

  /** Returns whether a bar of this width is painted wider than the wick. */
  isWiderThanWick(width: Px): boolean {
    return this.sideOf(width) > 0;
  }

  /** Returns how far a bar extends beyond the wick on each side, in physical pixels. */
  private sideOf(width: Px): number {
    return Math.max(0, Math.floor((width * this.pen.ratio - this.wick) / 2));
  }

  /**
   * Paints a line through the values of a column, and skips candles without a value. Browsers paint
   * a line of one pixel seven times as fast as a wider one, so a slightly wider line is painted as
   * two strokes of one pixel.
   */
  line(values: Column, colour: Colour | null, width: Px) {
    const { ctx, ratio } = this.pen;
    const isThin = width * ratio < 2;
    ctx.beginPath();
    this.trace(values);
    ctx.strokeStyle = colour ?? BLACK;
    ctx.lineWidth = isThin ? HAIRLINE / ratio : width;
    ctx.lineJoin = 'round';
    ctx.stroke();
    if (isThin && width * ratio > 1) ctx.stroke();
  }

  /**
   * Fills the area between two lines, behind everything that is already painted. The values of both
   * must begin at the same candle.
   */
  band(upper: Column, lower: Column, colour: Colour) {
    const { ctx } = this.pen;
    ctx.beginPath();
    this.trace(upper);
    this.trace(lower, 'back');
    ctx.globalCompositeOperation = 'destination-over';
    ctx.fillStyle = colour;
    ctx.fill();
    ctx.globalCompositeOperation = 'source-over';
  }

  private trace(values: Column, direction?: 'back') {
    const { ctx } = this.pen;
    const { candles, end, first, time } = this.scene;
    const { scale } = this.pane;
    // Include one candle beyond each edge, so that the line reaches the edge.
    const from = Math.max(first - 1, 0);
    const to = Math.min(end, candles.length - 1);
    for (let step = 0; step <= to - from; step++) {
      const index = direction === 'back' ? to - step : from + step;
      const value = values[index] as Value;
      if (!Number.isNaN(value)) ctx.lineTo(time.xOf(index), scale.yOf(value));
    }
  }

  /**
   * Paints bars from the bottom of the pane up to the values, in the colours of rising and falling
   * candles. They are always filled, even if the candles are hollow, because the scene doesn't
   * contain the chart type.
   */
  bars(values: Column) {
    const { area, scale } = this.pane;
    const { candleWidth } = this.scene.config.setting;
    this.inCandleColours((index) => {
      this.bar(index, scale.clampedYOf(values[index] as Value), area.bottom, candleWidth);
    });
  }

  inCandleColours(draw: (index: CandleIndex, rising: boolean) => void) {
    const { close, open } = this.scene.candles;
    this.inTwoColours((index) => (close[index] as Value) >= (open[index] as Value), draw);
  }

  /**
   * Paints all rising candles first, and then all falling ones. Changing the colour for each candle
   * would be slower.
   */
  inTwoColours(
    rises: (index: CandleIndex) => boolean,
    draw: (index: CandleIndex, rising: boolean) => void,
  ) {
    const { ctx } = this.pen;
    const { config, end, first } = this.scene;
    for (const rising of [true, false]) {
      const colour = rising ? config.setting.longColor : config.setting.shortColor;
      ctx.fillStyle = colour;
      ctx.strokeStyle = colour;
      for (let index = first; index < end; index++)
        if (rises(index) === rising) draw(index, rising);
    }
  }

  /**
   * Paints a vertical bar at the middle of a candle. A width of 0 gives the thinnest line. Bars
   * that are too small to be hollow are filled.
   */
  bar(index: CandleIndex, from: Px, to: Px, width: Px = 0, isHollow = false) {
    const { ctx, ratio } = this.pen;
    const side = this.sideOf(width);
    const left = Math.round(this.scene.time.xOf(index) * ratio - this.wick / 2) - side;
    const top = Math.round(Math.min(from, to) * ratio);
    const barWidth = this.wick + 2 * side;
    const barHeight = Math.round(Math.max(from, to) * ratio) - top;
    const border = Math.round(ratio);
    if (!isHollow || Math.min(barWidth, barHeight) <= 2 * border)
      return ctx.fillRect(left / ratio, top / ratio, barWidth / ratio, barHeight / ratio);
    ctx.lineWidth = border / ratio;
    const [x, y] = [left + border / 2, top + border / 2];
    ctx.strokeRect(x / ratio, y / ratio, (barWidth - border) / ratio, (barHeight - border) / ratio);
  }
}
