import type { Scene } from '../scene/Scene';
import { clamp, type Point, type Rect } from '../units';
import type { Pen } from './Pen';
import { paintAxes } from './paintAxes';
import { paintCross } from './paintCross';
import { paintLegends } from './paintLegends';

/** What stands still while the candles move: axes, legends, and the cross-hair if there is one. */
export function paintOverlay(pen: Pen, scene: Scene, taken: Rect | null, finger: Point | null) {
  pen.clear();
  const newest = scene.candles.length - 1;
  if (newest < 0) return;
  paintAxes(pen, scene, taken);
  const at = finger ? clamp(scene.time.indexAt(finger.x), 0, newest) : newest;
  paintLegends(pen, scene, at);
  if (finger) paintCross(pen, scene, finger, at);
}
