import type { Pen } from '../../paint/Pen';
import type { Px, Rect } from '../../units';
import { LABEL_TEXT_STYLES, paintLabel } from './labels';
import type { DrawnIcon, LineStyle, Shape, Sketch } from './Sketch';
import type { Trace } from './traces';

/** A drawing as painted on the screen. */
export interface PaintedDrawing {
  readonly sketch: Sketch;
  /** Areas of its labels and icons, used to detect touches. */
  readonly boxes: readonly Rect[];
}

/**
 * Paints the drawings, with all texts in front of all lines. Texts are grouped by style, because
 * changing the font is slow.
 */
export function paintSketches(pen: Pen, sketches: readonly Sketch[]): PaintedDrawing[] {
  const lines = new LineBatch(pen.ctx);
  const painted = sketches.map((sketch) => {
    const { icons, shapes, shift } = sketch;
    pen.ctx.translate(shift, 0);
    for (const shape of shapes) paintShape(pen, shape, lines);
    pen.ctx.translate(-shift, 0);
    if (icons.length > 0) lines.end();
    return { sketch, boxes: icons.map((icon) => paintIcon(pen, icon, shift)) };
  });
  lines.end();
  for (const textStyle of LABEL_TEXT_STYLES)
    for (const { boxes, sketch } of painted)
      for (const label of sketch.labels) {
        const box =
          label.textStyle === textStyle &&
          paintLabel(pen, label, sketch.coordinates.rect, sketch.shift);
        if (box) boxes.push(box);
      }
  return painted;
}

/**
 * Combines consecutive lines of the same style into one stroke, because each stroke takes as long
 * as twenty points.
 */
class LineBatch {
  private style: LineStyle | null = null;

  constructor(private readonly ctx: CanvasRenderingContext2D) {}

  add(style: LineStyle, trace: Trace) {
    if (!this.style || !hasSameStyle(style, this.style)) this.end();
    if (!this.style) this.ctx.beginPath();
    this.style = style;
    trace(this.ctx);
  }

  end() {
    if (!this.style) return;
    const { colour, dashes, width } = this.style;
    this.style = null;
    this.ctx.strokeStyle = colour;
    this.ctx.lineWidth = width;
    if (dashes) this.ctx.setLineDash([...dashes]);
    this.ctx.stroke();
    if (dashes) this.ctx.setLineDash([]);
  }
}

const hasSameStyle = (a: LineStyle, b: LineStyle) =>
  a.colour === b.colour && a.width === b.width && a.dashes === b.dashes;

function paintShape({ ctx }: Pen, { fill, line, trace }: Shape, lines: LineBatch) {
  if (fill) {
    // Paint the previous lines first, so that this fill covers them.
    lines.end();
    ctx.beginPath();
    trace(ctx);
    ctx.fillStyle = fill;
    ctx.fill();
  }
  // A canvas ignores a line width of 0, and would use the previous width instead.
  if (line?.width) lines.add(line, trace);
}

const outlines = new Map<string, Path2D>();

function paintIcon({ ctx }: Pen, icon: DrawnIcon, shift: Px): Rect {
  const { at, colour, outline, size } = icon;
  const path = outlines.get(outline) ?? new Path2D(outline);
  outlines.set(outline, path);
  const [left, top] = [at.x + shift - size / 2, at.y - size / 2];
  const scale = size / 24;
  // Don't use `save()` and `restore()`: they take longer than painting the icon.
  ctx.translate(left, top);
  ctx.scale(scale, scale);
  ctx.fillStyle = colour;
  ctx.fill(path, 'evenodd');
  ctx.scale(1 / scale, 1 / scale);
  ctx.translate(-left, -top);
  return { left, top, right: left + size, bottom: top + size };
}
