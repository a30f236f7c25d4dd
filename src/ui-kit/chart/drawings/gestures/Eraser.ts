/*
 * Removes the frontmost drawing under each position the finger reports, beginning where it comes
 * down.
 */
import type { Point } from '../../units';
import type { Drawing } from '../types';
import type { DrawingBoard, DrawingGesture } from './DrawingGesture';

/** Erases every drawing that the finger touches. */
export class Eraser implements DrawingGesture {
  readonly activePoint = null;
  private readonly before: readonly Drawing[];

  constructor(
    private readonly board: DrawingBoard,
    at: Point,
  ) {
    // Must precede `move`, which may already erase something that `cancel` has to bring back.
    this.before = board.drawings;
    this.move(at);
  }

  move(at: Point) {
    const touched = this.board.drawingAt(at);
    if (touched) this.board.drawings = this.board.drawings.filter(({ id }) => id !== touched.id);
  }

  up(at: Point) {
    this.move(at);
    // `filter` builds a new array, so a touch that erased nothing keeps the old reference and
    // commits nothing.
    if (this.board.drawings !== this.before) this.board.commit();
  }

  cancel() {
    this.board.drawings = this.before;
  }
}
