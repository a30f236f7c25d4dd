import { withAlpha } from '../config/colour';
import type { Pen } from '../paint/Pen';
import { clamp, type Point, type Px, type Rect, type Value } from '../units';
import type { ChartCoordinates } from './ChartCoordinates';
import { BOLD_TEXT, paintLabel } from './figure/labels';

/** Minimum diameter. A smaller magnifier would show nothing beyond what the finger covers. */
const MIN_DIAMETER: Px = 104;
/** Distance between the finger and the centre of the magnifier. */
const FINGER_DISTANCE: Px = 96;

/** Returns the centre of the magnifier: above the finger, or beside it if there is no room. */
function magnifierCentre({ x, y }: Point, radius: Px, { left, right, top }: Rect): Point {
  if (y - FINGER_DISTANCE - radius >= top)
    return { x: clamp(x, left + radius, right - radius), y: y - FINGER_DISTANCE };
  const side = x > (left + right) / 2 ? -1 : 1;
  return { x: x + side * FINGER_DISTANCE, y: Math.max(y - FINGER_DISTANCE / 2, top + radius) };
}

/** Returns a crosshair that leaves the point in its centre visible. */
function crossAround({ x, y }: Point): Path2D {
  const cross = new Path2D();
  for (const [dx, dy] of [
    [0, 1],
    [1, 0],
    [0, -1],
    [-1, 0],
  ] as const) {
    cross.moveTo(x + 5 * dx, y + 5 * dy);
    cross.lineTo(x + 18 * dx, y + 18 * dy);
  }
  return cross;
}

/**
 * Paints an enlarged view of what the finger covers, with the price of the point that is being set.
 * `chartCanvases` are copied from back to front.
 */
export function paintMagnifier(
  pen: Pen,
  coordinates: ChartCoordinates,
  { price, ...at }: Point & { readonly price: Value },
  chartCanvases: readonly HTMLCanvasElement[],
) {
  const { draw, setting } = coordinates.scene.config;
  const { magnificationScale, size } = draw.magnifier;
  const radius = Math.max(size.width, MIN_DIAMETER) / 2;
  const centre = magnifierCentre(at, radius, coordinates.rect);
  const { ctx, ratio } = pen;
  const circle = new Path2D();
  circle.arc(centre.x, centre.y, radius, 0, 2 * Math.PI);
  ctx.save();
  ctx.clip(circle);
  ctx.fillStyle = withAlpha(setting.ticksText.background ?? '#000000ff', 1);
  ctx.fill(circle);
  const sourceRadius = radius / magnificationScale;
  for (const canvas of chartCanvases) {
    const [x, y, side] = [
      (at.x - sourceRadius) * ratio,
      (at.y - sourceRadius) * ratio,
      2 * sourceRadius * ratio,
    ];
    const [left, top] = [centre.x - radius, centre.y - radius];
    ctx.drawImage(canvas, x, y, side, side, left, top, 2 * radius, 2 * radius);
  }
  ctx.restore();
  ctx.strokeStyle = draw.crosshair.paint.color;
  ctx.lineWidth = 1.5;
  ctx.stroke(circle);
  ctx.lineWidth = 1;
  ctx.stroke(crossAround(centre));
  const label = {
    textStyle: BOLD_TEXT,
    colour: '#ffffffff',
    padding: 3,
    lines: [coordinates.priceText(price)],
  } as const;
  const background = draw.ticksText.background ?? draw.crosshair.paint.color;
  const below = { x: centre.x, y: centre.y + radius + 4 };
  paintLabel(pen, { ...label, background, at: below, align: { x: 0.5, y: 1 } }, coordinates.rect);
}
