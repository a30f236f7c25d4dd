/*
 * Paints a ring at each given point, gathering them in one path so that a single fill and stroke
 * cover them all.
 */
import type { DrawConfig } from '../../config/drawConfig';
import type { Pen } from '../../paint/Pen';
import type { Point, Px } from '../../units';

const LEAST_RADIUS: Px = 5;

/** Where a finger can take a drawing by one of its points. */
export function paintHandles({ ctx }: Pen, points: readonly Point[], { drawPoint }: DrawConfig) {
  const { borderColor, borderWidth, color, radius } = drawPoint;
  ctx.beginPath();
  for (const { x, y } of points) {
    const around = Math.max(radius, LEAST_RADIUS);
    // Without this move, the path would join each ring to the previous one with a line.
    ctx.moveTo(x + around, y);
    ctx.arc(x, y, around, 0, 2 * Math.PI);
  }
  ctx.fillStyle = color;
  ctx.fill();
  ctx.strokeStyle = borderColor ?? color;
  ctx.lineWidth = Math.max(borderWidth ?? 0, 1.5);
  ctx.stroke();
}
