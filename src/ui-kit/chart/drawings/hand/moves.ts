import { clampToRect, type Point } from '../../units';
import type { ChartCoordinates } from '../ChartCoordinates';
import { toolFor } from '../sketchOf';
import type { Drawing, DrawingPoint } from '../types';

/** Returns the drawing after it was dragged from one position to another. */
export function moveDrawing(
  drawing: Drawing,
  from: Point,
  to: Point,
  space: ChartCoordinates,
): Drawing {
  if (drawing.place) {
    const { x, y } = space.atPlace(drawing.place);
    const at = { x: x + to.x - from.x, y: y + to.y - from.y };
    return { ...drawing, place: space.placeAt(clampToRect(space.rect, at)) };
  }
  const candles = Math.round((to.x - from.x) / space.scene.time.slot);
  const change = space.rounded(space.priceAt(to.y) - space.priceAt(from.y));
  const points = drawing.points.map(({ price, time }) => {
    const index = space.indexOf(time);
    // If the drawing was made on a chart with a shorter interval, the point can be in the middle of
    // a candle.
    const within = time - space.timeAt(index);
    return { time: space.timeAt(index + candles) + within, price: price + change };
  });
  return { ...drawing, points };
}

export function moveDrawingPoint(drawing: Drawing, moved: number, at: DrawingPoint): Drawing {
  const points = drawing.points.with(moved, at);
  return { ...drawing, points: toolFor(drawing)?.settle?.(points, moved) ?? points };
}
