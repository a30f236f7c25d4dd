import type { LineConfig } from '../config/styleCodecs';
import type { TextStyle } from '../config/textStyleCodec';
import type { Point, Px, Rect } from '../units';
import { CanvasFont } from './CanvasFont';

const DEFAULT_FONT_SIZE = 10;

/** Paints in CSS pixels, but aligns edges with physical pixels where they would be blurred. */
export class Pen {
  private readonly fonts = new WeakMap<TextStyle, CanvasFont>();
  private font: CanvasFont | null = null;

  constructor(
    readonly ctx: CanvasRenderingContext2D,
    /** Physical pixels per CSS pixel. */
    readonly ratio: number,
    private readonly fontFamily: string,
  ) {}

  snap(length: Px): Px {
    return Math.round(length * this.ratio) / this.ratio;
  }

  /** Rounds to physical pixels. Returns at least one. */
  thickness(width: Px): Px {
    return Math.max(1, Math.round(width * this.ratio)) / this.ratio;
  }

  clear() {
    const { height, width } = this.ctx.canvas;
    this.ctx.clearRect(0, 0, width, height);
  }

  /** Calls `draw`, and doesn't let it paint outside the area. */
  clipped<T>(area: Rect, draw: () => T): T {
    this.ctx.save();
    try {
      this.ctx.beginPath();
      this.ctx.rect(area.left, area.top, area.right - area.left, area.bottom - area.top);
      this.ctx.clip();
      return draw();
    } finally {
      this.ctx.restore();
      this.font = null;
    }
  }

  /** Paints horizontal and vertical lines, all in the same style. */
  lines(ends: readonly (readonly [Point, Point])[], { dashes, paint, type }: LineConfig) {
    const { ctx } = this;
    const width = this.thickness(paint.strokeWidth);
    const centred = (at: Px) => this.snap(at - width / 2) + width / 2;
    ctx.beginPath();
    for (const [from, to] of ends) {
      const isHorizontal = from.y === to.y;
      ctx.moveTo(isHorizontal ? from.x : centred(from.x), isHorizontal ? centred(from.y) : from.y);
      ctx.lineTo(isHorizontal ? to.x : centred(to.x), isHorizontal ? centred(to.y) : to.y);
    }
    ctx.strokeStyle = paint.color;
    ctx.lineWidth = width;
    if (type === 'solid') return ctx.stroke();
    // Dots are dashes of length 0 with round ends, two widths apart.
    ctx.lineCap = type === 'dotted' ? 'round' : 'butt';
    ctx.setLineDash(type === 'dotted' ? [0, 3 * width] : [...dashes]);
    ctx.stroke();
    ctx.setLineDash([]);
  }

  /** Selects the font for the next text, or for measuring it. */
  fontFor(style: TextStyle): CanvasFont {
    const font = this.fonts.get(style) ?? this.newFont(style);
    if (font !== this.font) this.ctx.font = font.css;
    this.font = font;
    return font;
  }

  private newFont(style: TextStyle): CanvasFont {
    const size = style.fontSize ?? DEFAULT_FONT_SIZE;
    const family = style.fontFamily ?? this.fontFamily;
    const css = `${style.fontStyle} ${style.fontWeight.slice(1)} ${size}px ${family}`;
    const font = new CanvasFont(this.ctx, css);
    this.fonts.set(style, font);
    return font;
  }
}
