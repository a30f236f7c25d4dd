import type { Millis, Point } from '../../units';
import type { ChartCoordinates } from '../ChartCoordinates';
import type { Drawing, DrawingPoint } from '../types';

/** Handles one touch on the drawings, from finger down to finger up. */
export interface DrawingGesture {
  move(at: Point, time: Millis): void;
  up(at: Point): void;
  /** Reverts everything that the touch has done. */
  cancel(): void;
  /** Point that is being set. Displayed in a magnifier, because the finger covers it. */
  readonly activePoint: DrawingPoint | null;
}

/** Gives a `DrawingGesture` access to the chart and its drawings. */
export interface DrawingBoard {
  readonly coordinates: ChartCoordinates;
  /**
   * Returns the point of a drawing for a position on the screen. It snaps to the prices of candles.
   */
  snap(at: Point): DrawingPoint;
  /** Returns the drawing at this position, or the one in front if there are several. */
  drawingAt(at: Point): Drawing | null;
  drawings: readonly Drawing[];
  /** Called after a change that has to be saved. */
  commit(): void;
}
