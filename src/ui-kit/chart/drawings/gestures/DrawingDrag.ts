import type { Point, Px } from '../../units';
import type { Drawing, DrawingPoint } from '../types';
import type { DrawingBoard, DrawingGesture } from './DrawingGesture';
import { moveDrawing, moveDrawingPoint } from './moveDrawing';

/** A finger that moves less than this only taps. */
const DRAG_THRESHOLD: Px = 6;

/** Drags the selected drawing, or one of its points. */
export class DrawingDrag implements DrawingGesture {
  activePoint: DrawingPoint | null = null;
  private hasMoved = false;

  constructor(
    private readonly board: DrawingBoard,
    private readonly drawing: Drawing,
    private readonly start: Point,
    /** Point of the drawing that the finger has grabbed. Null to drag the whole drawing. */
    private readonly handle: (Point & { readonly pointIndex: number }) | null,
  ) {}

  move(at: Point) {
    this.hasMoved ||= Math.hypot(at.x - this.start.x, at.y - this.start.y) > DRAG_THRESHOLD;
    if (this.hasMoved) this.replaceDrawing(this.movedTo(at));
  }

  up(at: Point) {
    this.move(at);
    this.activePoint = null;
    if (this.hasMoved) this.board.commit();
  }

  cancel() {
    this.activePoint = null;
    this.replaceDrawing(this.drawing);
  }

  private movedTo(at: Point): Drawing {
    const { board, drawing, handle, start } = this;
    if (!handle) return moveDrawing(drawing, start, at, board.coordinates);
    // Keep the distance between the finger and the point, so that the point doesn't jump.
    this.activePoint = board.snap({ x: handle.x + at.x - start.x, y: handle.y + at.y - start.y });
    return moveDrawingPoint(drawing, handle.pointIndex, this.activePoint);
  }

  private replaceDrawing(drawing: Drawing) {
    const { drawings } = this.board;
    this.board.drawings = drawings.map((other) => (other.id === drawing.id ? drawing : other));
  }
}
