import type { Column } from '../candles/CandleSeries';
import { BLACK, type Colour } from '../config/colour';
import type { Pane, Scene } from '../scene/Scene';
import type { CandleIndex, Px, Value } from '../units';
import type { Pen } from './Pen';

/** A rounding error above one pixel would make it a wide line. */
const HAIRLINE = 0.999;

/** One pane to draw on, in candles and values. */
export class Plot {
  /** The thinnest upright line of a candle, in pixels of the screen; bars are centred on it. */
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

  /** Whether a bar of this width can be told from the thinnest line. */
  isWider(width: Px): boolean {
    return this.sideOf(width) > 0;
  }

  private sideOf(width: Px): number {
    return Math.max(0, Math.floor((width * this.pen.ratio - this.wick) / 2));
  }

  /**
   * Joins the values of a row; a candle without one is passed over. Browsers draw a line of one
   * pixel seven times as fast as any wider one, so a slightly wider one is drawn twice instead.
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

  /** Between two rows that begin with the same candle, behind all that is drawn already. */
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
    // One candle beyond each edge, so that the line reaches it.
    const from = Math.max(first - 1, 0);
    const to = Math.min(end, candles.length - 1);
    for (let step = 0; step <= to - from; step++) {
      const index = direction === 'back' ? to - step : from + step;
      const value = values[index] as Value;
      if (!Number.isNaN(value)) ctx.lineTo(time.xOf(index), scale.yOf(value));
    }
  }

  /**
   * From the bottom of the pane up to the values: filled, and coloured by opening and close, whatever the candles
   * look like. Their type is known to `ChartController`, not to the scene.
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

  /** What rises, then what falls: another colour for each candle would cost more time. */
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
   * Upright, around the middle of a candle. A width of 0 gives the thinnest line; what has no room
   * for an inside is never hollow.
   */
  bar(index: CandleIndex, from: Px, to: Px, width: Px = 0, isHollow = false) {
    const { ctx, ratio } = this.pen;
    const side = this.sideOf(width);
    const left = Math.round(this.scene.time.xOf(index) * ratio - this.wick / 2) - side;
    const top = Math.round(Math.min(from, to) * ratio);
    const across = this.wick + 2 * side;
    const down = Math.round(Math.max(from, to) * ratio) - top;
    const edge = Math.round(ratio);
    if (!isHollow || Math.min(across, down) <= 2 * edge)
      return ctx.fillRect(left / ratio, top / ratio, across / ratio, down / ratio);
    ctx.lineWidth = edge / ratio;
    const [x, y] = [left + edge / 2, top + edge / 2];
    ctx.strokeRect(x / ratio, y / ratio, (across - edge) / ratio, (down - edge) / ratio);
  }
}
