import { contains, type Point, type Px, type Rect } from '../../units';
import type { Sketch } from './Sketch';

let trial: CanvasRenderingContext2D | null = null;

/** Whether a finger that covers so much around a point touches what is drawn. */
export function isTouched(
  { shapes }: Sketch,
  labels: readonly Rect[],
  at: Point,
  reach: Px,
): boolean {
  if (labels.some((label) => contains(label, at))) return true;
  trial ??= document.createElement('canvas').getContext('2d');
  if (!trial) return false;
  trial.lineCap = 'round';
  for (const { isBody, line, trace } of shapes) {
    const path = new Path2D();
    trace(path);
    if (isBody && trial.isPointInPath(path, at.x, at.y)) return true;
    trial.lineWidth = 2 * reach + (line?.width ?? 0);
    if (line && trial.isPointInStroke(path, at.x, at.y)) return true;
  }
  return false;
}
