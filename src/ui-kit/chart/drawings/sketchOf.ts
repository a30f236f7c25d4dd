import type { ChartCoordinates, Spot } from './ChartCoordinates';
import { Sketch } from './figure/Sketch';
import type { ToolDefinition } from './tools/ToolDefinition';
import { tools } from './tools/tools';
import type { Drawing } from './types';

export const toolFor = ({ tool }: Pick<Drawing, 'tool'>): ToolDefinition | null =>
  tool === 'eraser' ? null : tools[tool];

/** Returns the current screen positions of a drawing's points. */
export function spotsOf({ place, points, tool }: Drawing, coordinates: ChartCoordinates): Spot[] {
  if (!place) {
    const snapsToCandle = !toolFor({ tool })?.isFreehand;
    return points.map((point) => coordinates.spotOf(point, { snapsToCandle }));
  }
  const at = coordinates.pointAtPanePosition(place);
  return [{ ...coordinates.spotOf(coordinates.pointAt(at)), ...at }];
}

/**
 * Returns what has to be painted for a drawing. Most drawings are plain lines until all their
 * points are set.
 */
export function sketchOf(
  drawing: Drawing,
  coordinates: ChartCoordinates,
  isSelected = false,
): Sketch {
  const sketch = new Sketch(drawing, coordinates, isSelected);
  const tool = toolFor(drawing);
  const spots = spotsOf(drawing, coordinates);
  const isComplete = spots.length >= (tool?.points ?? 0);
  if (tool && (isComplete || tool.growsByPoint)) tool.draw(sketch, spots);
  else sketch.line(spots);
  return sketch;
}
