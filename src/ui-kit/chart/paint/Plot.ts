import type { Column } from '../candles/CandleSeries';
import { BLACK, type Colour } from '../config/colour';
import type { Pane, Scene } from '../scene/Scene';
import type { CandleIndex, Px, Value } from '../units';
import type { Pen } from './Pen';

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

  /** Joins the values of a row; a candle without one is passed over. */
  line(values: Column, colour: Colour | null, width: Px) {
    const { ctx, ratio } = this.pen;
    const { candles, end, first, time } = this.scene;
    const { scale } = this.pane;
    // One candle beyond each edge, so that the line reaches it.
    const last = Math.min(end, candles.length - 1);
    ctx.beginPath();
    for (let index = Math.max(first - 1, 0); index <= last; index++) {
      const value = values[index] as Value;
      if (!Number.isNaN(value)) ctx.lineTo(time.xOf(index), scale.yOf(value));
    }
    ctx.strokeStyle = colour ?? BLACK;
    ctx.lineWidth = Math.max(width, 1 / ratio);
    ctx.lineJoin = 'round';
    ctx.stroke();
  }

  /** From the bottom of the pane up to the values, in the colours of their candles. */
  bars(values: Column) {
    const { area, scale } = this.pane;
    const { candleWidth } = this.scene.config.setting;
    this.inCandleColours((index) => {
      this.bar(index, scale.clampedYOf(values[index] as Value), area.bottom, candleWidth);
    });
  }

  /** The rising candles, then the falling ones: another colour for each would cost more time. */
  inCandleColours(draw: (index: CandleIndex, rising: boolean) => void) {
    const { candles, config, end, first } = this.scene;
    const { close, open } = candles;
    for (const rising of [true, false]) {
      this.pen.ctx.fillStyle = rising ? config.setting.longColor : config.setting.shortColor;
      for (let index = first; index < end; index++)
        if ((close[index] as Value) >= (open[index] as Value) === rising) draw(index, rising);
    }
  }

  /** Upright, around the middle of a candle. A width of 0 gives the thinnest line. */
  bar(index: CandleIndex, from: Px, to: Px, width: Px = 0) {
    const { ctx, ratio } = this.pen;
    const side = Math.max(0, Math.floor((width * ratio - this.wick) / 2));
    const left = Math.round(this.scene.time.xOf(index) * ratio - this.wick / 2) - side;
    const top = Math.round(Math.min(from, to) * ratio);
    const bottom = Math.round(Math.max(from, to) * ratio);
    ctx.fillRect(left / ratio, top / ratio, (this.wick + 2 * side) / ratio, (bottom - top) / ratio);
  }
}
