import type { Pen } from './paint/Pen';
import type { Scene } from './scene/Scene';
import type { Millis, Point, Rect } from './units';

/**
 * Content painted over the candles, such as the user's drawings. Can handle touches in place of the
 * chart.
 */
export interface ChartOverlay {
  /**
   * Paints over the candles but below their labels, whenever the candles are repainted. Clipped to
   * the candle pane. Returns the areas of its texts, so that the numbers on the price axis don't
   * cover them.
   */
  paint(pen: Pen, scene: Scene): readonly Rect[];
  /** Whether `paintFront` has something to paint, such as a magnifier. */
  readonly hasFront: boolean;
  /**
   * Paints in front of the whole chart, after every change. `behind` contains the canvases of the
   * chart, from back to front.
   */
  paintFront(pen: Pen, scene: Scene, behind: readonly HTMLCanvasElement[]): void;
  /**
   * Returns whether the overlay handles this touch. If so, the chart neither scrolls nor shows the
   * crosshair. `time` is when the touch happened: on a busy phone, the event arrives later.
   */
  down(point: Point, time: Millis): boolean;
  move(point: Point, time: Millis): void;
  up(point: Point): void;
  /**
   * Called when a second finger starts to zoom. Must revert everything that the first finger has
   * done since `down`.
   */
  cancel(): void;
  /** Called for a tap if `down` has returned false. Returns whether the overlay has handled it. */
  tap(point: Point): boolean;
  /**
   * Called when the mouse moves, unless the overlay is already handling a drag. Returns whether to
   * hide the crosshair.
   */
  hover(point: Point): boolean;
}
