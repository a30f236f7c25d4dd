import type { Point, Px } from '../../units';
import type { Drawing, DrawingPoint } from '../types';
import type { Board, Hand } from './Hand';
import { movedAlong, withPointAt } from './moves';

/** A finger that only taps doesn't move anything. */
const SLOP: Px = 6;

/** A finger on the chosen drawing: it moves one of its points, or the whole. */
export class Grip implements Hand {
  held: DrawingPoint | null = null;
  private hasMoved = false;

  constructor(
    private readonly board: Board,
    private readonly drawing: Drawing,
    private readonly start: Point,
    /** The point of the drawing that is held, and where it is. */
    private readonly handle: (Point & { readonly at: number }) | null,
  ) {}

  move(at: Point) {
    this.hasMoved ||= Math.hypot(at.x - this.start.x, at.y - this.start.y) > SLOP;
    if (this.hasMoved) this.put(this.movedTo(at));
  }

  up(at: Point) {
    this.move(at);
    this.held = null;
    if (this.hasMoved) this.board.keep();
  }

  cancel() {
    this.held = null;
    this.put(this.drawing);
  }

  private movedTo(at: Point): Drawing {
    const { board, drawing, handle, start } = this;
    if (!handle) return movedAlong(drawing, start, at, board.space);
    // The point doesn't jump to the finger that has taken it beside its middle.
    this.held = board.snap({ x: handle.x + at.x - start.x, y: handle.y + at.y - start.y });
    return withPointAt(drawing, handle.at, this.held);
  }

  private put(drawing: Drawing) {
    const { drawings } = this.board;
    this.board.drawings = drawings.map((other) => (other.id === drawing.id ? drawing : other));
  }
}
