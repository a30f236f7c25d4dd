import type { Pen } from './paint/Pen';
import type { Scene } from './scene/Scene';
import type { Millis, Point, Rect } from './units';

/** Something of its own on the candles, which may take the finger from them. */
export interface ChartOverlay {
  /**
   * On the candles and below their labels, in every picture of them; nothing leaves their pane.
   * Answers where it has written something: the numbers along the edge leave room for it.
   */
  paint(pen: Pen, scene: Scene): readonly Rect[];
  /** Whether there is something in front of all, such as a magnifier. It is painted anew with every change. */
  readonly hasFront: boolean;
  /** `behind` are the canvases with the chart, the rearmost first. */
  paintFront(pen: Pen, scene: Scene, behind: readonly HTMLCanvasElement[]): void;
  /**
   * Answers whether it takes the finger, which then neither moves the candles nor shows a
   * cross-hair. `time` is that of the touch: a busy phone hears of it later.
   */
  down(point: Point, time: Millis): boolean;
  move(point: Point, time: Millis): void;
  up(point: Point): void;
  /** A second finger has come to zoom: what the first one began since `down` didn't happen. */
  cancel(): void;
  /** A tap by a finger that it didn't take. Answers whether it was meant for it. */
  tap(point: Point): boolean;
  /** A mouse that is only pointing. Answers whether it wants the cross-hair away. */
  hover(point: Point): boolean;
}
