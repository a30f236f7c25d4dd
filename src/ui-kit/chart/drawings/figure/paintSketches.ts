import type { Pen } from '../../paint/Pen';
import type { Px, Rect } from '../../units';
import { LABEL_STYLES, paintLabel } from './labels';
import type { DrawnIcon, Shape, Sketch } from './Sketch';

/** A drawing as it stands on the screen. */
export interface Painted {
  readonly sketch: Sketch;
  /** Where its labels and icons are, for touches. */
  readonly boxes: readonly Rect[];
}

/** Words lie above all lines. Those in one style come together: another font takes long to choose. */
export function paintSketches(pen: Pen, sketches: readonly Sketch[]): Painted[] {
  const painted = sketches.map((sketch) => {
    const { icons, shapes, shift } = sketch;
    pen.ctx.translate(shift, 0);
    for (const shape of shapes) paintShape(pen, shape);
    pen.ctx.translate(-shift, 0);
    return { sketch, boxes: icons.map((icon) => paintIcon(pen, icon, shift)) };
  });
  for (const style of LABEL_STYLES)
    for (const { boxes, sketch } of painted)
      for (const label of sketch.labels) {
        const box =
          label.style === style && paintLabel(pen, label, sketch.space.rect, sketch.shift);
        if (box) boxes.push(box);
      }
  return painted;
}

function paintShape({ ctx }: Pen, { fill, line, trace }: Shape) {
  ctx.beginPath();
  trace(ctx);
  if (fill) {
    ctx.fillStyle = fill;
    ctx.fill();
  }
  // A canvas takes no width of 0, and would go on in the last one.
  if (!line?.width) return;
  ctx.strokeStyle = line.colour;
  ctx.lineWidth = line.width;
  if (line.dashes) ctx.setLineDash([...line.dashes]);
  ctx.stroke();
  if (line.dashes) ctx.setLineDash([]);
}

const outlines = new Map<string, Path2D>();

function paintIcon({ ctx }: Pen, icon: DrawnIcon, shift: Px): Rect {
  const { at, colour, outline, size } = icon;
  const path = outlines.get(outline) ?? new Path2D(outline);
  outlines.set(outline, path);
  const [left, top] = [at.x + shift - size / 2, at.y - size / 2];
  const scale = size / 24;
  // To save and restore all that a canvas knows takes longer than the whole icon.
  ctx.translate(left, top);
  ctx.scale(scale, scale);
  ctx.fillStyle = colour;
  ctx.fill(path, 'evenodd');
  ctx.scale(1 / scale, 1 / scale);
  ctx.translate(-left, -top);
  return { left, top, right: left + size, bottom: top + size };
}
