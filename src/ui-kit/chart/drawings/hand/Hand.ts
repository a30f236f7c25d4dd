import type { Millis, Point } from '../../units';
import type { ChartSpace } from '../ChartSpace';
import type { Drawing, DrawingPoint } from '../types';

/** What one finger does to the drawings, from when it comes down until it is lifted. */
export interface Hand {
  move(at: Point, time: Millis): void;
  up(at: Point): void;
  /** As if the finger had never come. */
  cancel(): void;
  /** The point that it sets: it is shown enlarged, as the finger covers it. */
  readonly held: DrawingPoint | null;
}

/** What a hand finds on the chart, and where it leaves what it has done. */
export interface Board {
  readonly space: ChartSpace;
  /** The point that a finger means. */
  snap(at: Point): DrawingPoint;
  /** The one in front of the others. */
  drawingAt(at: Point): Drawing | null;
  drawings: readonly Drawing[];
  /** The hand has done something that lasts. */
  keep(): void;
}
