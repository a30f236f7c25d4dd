import type { DrawConfig } from '../../config/drawConfig';
import type { Pen } from '../../paint/Pen';
import { contains, type Point, type Px, type Rect } from '../../units';
import type { ChartSpace, Spot } from '../ChartSpace';
import { spotsOf, toolFor } from '../sketchOf';
import type { Drawing } from '../types';

/** From a finger to the middle of a point that it takes. */
const REACH: Px = 24;
const LEAST_RADIUS: Px = 5;

/** The point of a drawing that a finger has taken, by its place among the others. */
export function handleAt(drawing: Drawing, { x, y }: Point, space: ChartSpace) {
  if (toolFor(drawing)?.isFreehand) return null;
  const [nearest] = spotsOf(drawing, space)
    .map((spot, at) => ({ ...spot, at, distance: Math.hypot(spot.x - x, spot.y - y) }))
    .filter(({ distance }) => distance <= REACH)
    .sort((a, b) => a.distance - b.distance);
  return nearest ?? null;
}

/** Where a chosen drawing shows that it can be taken; of a line by hand, its ends. */
export function handlesOf(drawing: Drawing, space: ChartSpace): Spot[] {
  const spots = spotsOf(drawing, space);
  const last = spots.length - 1;
  return toolFor(drawing)?.isFreehand ? spots.filter((_, at) => at === 0 || at === last) : spots;
}

/** What stands on its only point would be hidden by a ring: it gets a frame. */
export function paintHandles(
  pen: Pen,
  handles: readonly Point[],
  boxes: readonly Rect[],
  { crosshair, drawPoint }: DrawConfig,
) {
  const [only, ...others] = handles;
  const isCovered = only && others.length === 0 && boxes.some((box) => contains(box, only));
  if (isCovered) paintFrame(pen, boxes, crosshair.paint.color);
  else paintRings(pen, handles, drawPoint);
}

function paintFrame({ ctx }: Pen, boxes: readonly Rect[], colour: string) {
  const left = Math.min(...boxes.map((box) => box.left));
  const top = Math.min(...boxes.map((box) => box.top));
  const right = Math.max(...boxes.map((box) => box.right));
  const bottom = Math.max(...boxes.map((box) => box.bottom));
  ctx.strokeStyle = colour;
  ctx.lineWidth = 1;
  ctx.setLineDash([4, 3]);
  ctx.strokeRect(left - 3, top - 3, right - left + 6, bottom - top + 6);
  ctx.setLineDash([]);
}

function paintRings({ ctx }: Pen, points: readonly Point[], ring: DrawConfig['drawPoint']) {
  const radius = Math.max(ring.radius, LEAST_RADIUS);
  ctx.beginPath();
  for (const { x, y } of points) {
    ctx.moveTo(x + radius, y);
    ctx.arc(x, y, radius, 0, 2 * Math.PI);
  }
  ctx.fillStyle = ring.color;
  ctx.fill();
  ctx.strokeStyle = ring.borderColor ?? ring.color;
  ctx.lineWidth = Math.max(ring.borderWidth ?? 0, 1.5);
  ctx.stroke();
}
