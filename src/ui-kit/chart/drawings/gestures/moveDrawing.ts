import { clampToRect, type Point } from '../../units';
import type { ChartCoordinates } from '../ChartCoordinates';
import { toolFor } from '../sketchOf';
import type { Drawing, DrawingPoint } from '../types';

/** Returns the drawing after it was dragged from one position to another. */
export function moveDrawing(
  drawing: Drawing,
  from: Point,
  to: Point,
  coordinates: ChartCoordinates,
): Drawing {
  if (drawing.place) {
    const { x, y } = coordinates.pointAtPanePosition(drawing.place);
    const at = { x: x + to.x - from.x, y: y + to.y - from.y };
    return { ...drawing, place: coordinates.panePositionAt(clampToRect(coordinates.rect, at)) };
  }
  const candles = Math.round((to.x - from.x) / coordinates.scene.time.slot);
  const change = coordinates.roundPrice(coordinates.priceAt(to.y) - coordinates.priceAt(from.y));
  const points = drawing.points.map(({ price, time }) => {
    const index = coordinates.indexOf(time);
    // If the drawing was made on a chart with a shorter interval, the point can be in the middle of
    // a candle.
    const offsetInCandle = time - coordinates.timeAt(index);
    return { time: coordinates.timeAt(index + candles) + offsetInCandle, price: price + change };
  });
  return { ...drawing, points };
}

export function moveDrawingPoint(drawing: Drawing, movedIndex: number, at: DrawingPoint): Drawing {
  const points = drawing.points.with(movedIndex, at);
  return { ...drawing, points: toolFor(drawing)?.adjustPoints?.(points, movedIndex) ?? points };
}
