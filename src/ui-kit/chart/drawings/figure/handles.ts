import type { DrawConfig } from '../../config/drawConfigCodec';
import type { Pen } from '../../paint/Pen';
import { containsPoint, type Point, type Px, type Rect } from '../../units';
import type { ChartCoordinates, Spot } from '../ChartCoordinates';
import { spotsOf, toolFor } from '../sketchOf';
import type { Drawing } from '../types';

/** Maximum distance between a touch and the point that it grabs. */
const GRAB_DISTANCE: Px = 24;
const MIN_RADIUS: Px = 5;

/** Returns the point of a drawing that a touch grabs, or null if none is close enough. */
export function handleAt(drawing: Drawing, { x, y }: Point, coordinates: ChartCoordinates) {
  if (toolFor(drawing)?.isFreehand) return null;
  const [nearest] = spotsOf(drawing, coordinates)
    .map((spot, pointIndex) => ({
      ...spot,
      pointIndex,
      distance: Math.hypot(spot.x - x, spot.y - y),
    }))
    .filter(({ distance }) => distance <= GRAB_DISTANCE)
    .sort((a, b) => a.distance - b.distance);
  return nearest ?? null;
}

/**
 * Returns the positions of a selected drawing's handles. A freehand line has them only at its ends.
 */
export function handlesOf(drawing: Drawing, coordinates: ChartCoordinates): Spot[] {
  const spots = spotsOf(drawing, coordinates);
  const last = spots.length - 1;
  return toolFor(drawing)?.isFreehand
    ? spots.filter((_, index) => index === 0 || index === last)
    : spots;
}

/**
 * Paints a ring at each handle. If the only handle would cover the drawing's text or icon, paints a
 * frame around it instead.
 */
export function paintHandles(
  pen: Pen,
  handles: readonly Point[],
  boxes: readonly Rect[],
  { crosshair, drawPoint }: DrawConfig,
) {
  const [only, ...others] = handles;
  const isCovered = only && others.length === 0 && boxes.some((box) => containsPoint(box, only));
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
  const radius = Math.max(ring.radius, MIN_RADIUS);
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
