import { clampInto, type Point } from '../../units';
import type { ChartSpace } from '../ChartSpace';
import { toolFor } from '../sketchOf';
import type { Drawing, DrawingPoint } from '../types';

/** The whole drawing after a finger has taken it along. */
export function movedAlong(drawing: Drawing, from: Point, to: Point, space: ChartSpace): Drawing {
  if (drawing.place) {
    const { x, y } = space.atPlace(drawing.place);
    const at = { x: x + to.x - from.x, y: y + to.y - from.y };
    return { ...drawing, place: space.placeAt(clampInto(space.rect, at)) };
  }
  const candles = Math.round((to.x - from.x) / space.scene.time.slot);
  const change = space.rounded(space.priceAt(to.y) - space.priceAt(from.y));
  const points = drawing.points.map(({ price, time }) => {
    const index = space.indexOf(time);
    // A longer interval may be shown than the one that it was drawn in.
    const within = time - space.timeAt(index);
    return { time: space.timeAt(index + candles) + within, price: price + change };
  });
  return { ...drawing, points };
}

export function withPointAt(drawing: Drawing, moved: number, at: DrawingPoint): Drawing {
  const points = drawing.points.with(moved, at);
  return { ...drawing, points: toolFor(drawing)?.settle?.(points, moved) ?? points };
}
