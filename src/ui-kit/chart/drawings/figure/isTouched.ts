/*
 * Decides whether a finger touches a painted drawing, first by the boxes of its labels and icons,
 * then by tracing its shapes again on a shared canvas.
 */
import { containsPoint, type Point, type Px } from '../../units';
import type { PaintedDrawing } from './paintSketches';

let hitTestContext: CanvasRenderingContext2D | null = null;

/** Returns whether a touch is on the drawing or within `reach` of its lines. */
export function isTouched({ boxes, sketch }: PaintedDrawing, finger: Point, reach: Px): boolean {
  if (boxes.some((box) => containsPoint(box, finger))) return true;
  // The boxes already include the scroll shift, but the traces don't: with a shift of 30, a finger
  // at 130 is tested at 100.
  const fingerOnSketch = { x: finger.x - sketch.shift, y: finger.y };
  hitTestContext ??= document.createElement('canvas').getContext('2d');
  if (!hitTestContext) return false;
  hitTestContext.lineCap = 'round';
  for (const { isBody, line, trace } of sketch.shapes) {
    const path = new Path2D();
    trace(path);
    if (isBody && hitTestContext.isPointInPath(path, fingerOnSketch.x, fingerOnSketch.y))
      return true;
    // A stroke extends half its width to each side, so a reach of 10 and a line of 2 accept
    // touches up to 11 px from its centre.
    hitTestContext.lineWidth = 2 * reach + (line?.width ?? 0);
    if (line && hitTestContext.isPointInStroke(path, fingerOnSketch.x, fingerOnSketch.y))
      return true;
  }
  return false;
}
