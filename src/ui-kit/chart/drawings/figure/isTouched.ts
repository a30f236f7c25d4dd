import { containsPoint, type Point, type Px } from '../../units';
import type { PaintedDrawing } from './paintSketches';

let testContext: CanvasRenderingContext2D | null = null;

/** Returns whether a touch is on the drawing or within `reach` of its lines. */
export function isTouched({ boxes, sketch }: PaintedDrawing, finger: Point, reach: Px): boolean {
  if (boxes.some((box) => containsPoint(box, finger))) return true;
  const at = { x: finger.x - sketch.shift, y: finger.y };
  testContext ??= document.createElement('canvas').getContext('2d');
  if (!testContext) return false;
  testContext.lineCap = 'round';
  for (const { isBody, line, trace } of sketch.shapes) {
    const path = new Path2D();
    trace(path);
    if (isBody && testContext.isPointInPath(path, at.x, at.y)) return true;
    testContext.lineWidth = 2 * reach + (line?.width ?? 0);
    if (line && testContext.isPointInStroke(path, at.x, at.y)) return true;
  }
  return false;
}
