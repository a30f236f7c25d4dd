import type { LineConfig } from '../config/lines';
import type { TextStyle } from '../config/textStyle';
import type { Point, Px, Rect } from '../units';
import { Font } from './Font';

const FONT_SIZE = 10;

/** Draws in logical pixels, on whole pixels of the screen wherever an edge could blur. */
export class Pen {
  private readonly fonts = new WeakMap<TextStyle, Font>();
  private font: Font | null = null;

  constructor(
    readonly ctx: CanvasRenderingContext2D,
    /** Pixels of the screen to a logical one. */
    readonly ratio: number,
    private readonly fontFamily: string,
  ) {}

  snap(length: Px): Px {
    return Math.round(length * this.ratio) / this.ratio;
  }

  /** At least one pixel of the screen. */
  thickness(width: Px): Px {
    return Math.max(1, Math.round(width * this.ratio)) / this.ratio;
  }

  clear() {
    const { height, width } = this.ctx.canvas;
    this.ctx.clearRect(0, 0, width, height);
  }

  clipped<T>(to: Rect, draw: () => T): T {
    this.ctx.save();
    try {
      this.ctx.beginPath();
      this.ctx.rect(to.left, to.top, to.right - to.left, to.bottom - to.top);
      this.ctx.clip();
      return draw();
    } finally {
      this.ctx.restore();
      this.font = null;
    }
  }

  /** Level and upright lines, all in one style. */
  lines(ends: readonly (readonly [Point, Point])[], { dashes, paint, type }: LineConfig) {
    const { ctx } = this;
    const width = this.thickness(paint.strokeWidth);
    const centred = (at: Px) => this.snap(at - width / 2) + width / 2;
    ctx.beginPath();
    for (const [from, to] of ends) {
      const isLevel = from.y === to.y;
      ctx.moveTo(isLevel ? from.x : centred(from.x), isLevel ? centred(from.y) : from.y);
      ctx.lineTo(isLevel ? to.x : centred(to.x), isLevel ? centred(to.y) : to.y);
    }
    ctx.strokeStyle = paint.color;
    ctx.lineWidth = width;
    if (type === 'solid') return ctx.stroke();
    // Round dots are dashes without length, two widths apart.
    ctx.lineCap = type === 'dotted' ? 'round' : 'butt';
    ctx.setLineDash(type === 'dotted' ? [0, 3 * width] : [...dashes]);
    ctx.stroke();
    ctx.setLineDash([]);
  }

  /** For what is measured and written next. */
  fontFor(style: TextStyle): Font {
    const font = this.fonts.get(style) ?? this.newFont(style);
    if (font !== this.font) this.ctx.font = font.css;
    this.font = font;
    return font;
  }

  private newFont(style: TextStyle): Font {
    const size = style.fontSize ?? FONT_SIZE;
    const family = style.fontFamily ?? this.fontFamily;
    const css = `${style.fontStyle} ${style.fontWeight.slice(1)} ${size}px ${family}`;
    const font = new Font(this.ctx, css);
    this.fonts.set(style, font);
    return font;
  }
}
