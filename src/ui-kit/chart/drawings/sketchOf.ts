import type { ChartSpace, Spot } from './ChartSpace';
import { Sketch } from './figure/Sketch';
import type { Tool } from './tools/Tool';
import { tools } from './tools/tools';
import type { Drawing } from './types';

export const toolFor = ({ tool }: Pick<Drawing, 'tool'>): Tool | null =>
  tool === 'eraser' ? null : tools[tool];

/** Where its points are on the screen now. */
export function spotsOf({ place, points, tool }: Drawing, space: ChartSpace): Spot[] {
  if (!place) return points.map((point) => space.spotOf(point, toolFor({ tool })?.isFreehand));
  const at = space.atPlace(place);
  return [{ ...space.spotOf(space.pointAt(at)), ...at }];
}

/** What it looks like now. */
export function sketchOf(drawing: Drawing, space: ChartSpace, isSelected = false): Sketch {
  const sketch = new Sketch(drawing, space, isSelected);
  const tool = toolFor(drawing);
  const spots = spotsOf(drawing, space);
  const isComplete = spots.length >= (tool?.points ?? 0);
  if (tool && (isComplete || tool.growsByPoint)) tool.draw(sketch, spots);
  else sketch.line(spots);
  return sketch;
}
