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
  const at = finger ? clamp(scene.time.indexAt(finger.x), 0, newest) : newest;
  const legends = paintLegends(pen, scene, at);
  paintAxes(pen, scene, taken ? [taken, ...legends] : legends);
  if (finger) paintCross(pen, scene, finger, at);
}
