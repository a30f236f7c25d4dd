import simplify from 'simplify-js';
import { deepEquals } from '@/lib/deepEquals';
import type { Millis, Point, Px } from '../../units';
import type { ToolDefinition } from '../tools/ToolDefinition';
import type { Drawing, DrawingPoint, DrawingProgress } from '../types';
import type { DrawingBoard, DrawingGesture } from './DrawingGesture';

/**
 * If a finger starts to move within this time, it draws a line from where it came down. If it rests
 * longer, it only sets a point.
 */
const MAX_REST: Millis = 250;
const DRAG_THRESHOLD: Px = 8;
/** Maximum deviation when a freehand line is simplified. */
const MAX_DEVIATION: Px = 0.7;
/** Makes `simplify` slower, but keeps the shape of the line. */
const HIGH_QUALITY = true;
/** A tap this close to the last point ends a line that can have any number of points. */
const SAME_POINT_DISTANCE: Px = 14;

interface Touch {
  readonly start: Point;
  readonly startTime: Millis;
  /** Points that were set before this touch. */
  readonly points: readonly DrawingPoint[];
}

const distanceOf = (a: Point, b: Point): Px => Math.hypot(a.x - b.x, a.y - b.y);

/** A drawing that is being created. Each touch sets a point where the finger is lifted. */
export class DrawingInProgress implements DrawingGesture {
  private points: readonly DrawingPoint[] = [];
  /** Point under the finger or the mouse, which isn't set yet. */
  private next: DrawingPoint | null = null;
  private touch: Touch | null = null;

  constructor(
    private readonly board: DrawingBoard,
    private readonly initialDrawing: Drawing,
    private readonly tool: ToolDefinition,
    private readonly onComplete: (drawing: Drawing) => void,
  ) {}

  get progress(): DrawingProgress | null {
    const { isFreehand } = this.tool;
    const pointsNeeded = Number.isFinite(this.requiredPoints) ? this.requiredPoints : null;
    return isFreehand ? null : { pointsSet: this.points.length, pointsNeeded };
  }

  get isFreehand(): boolean {
    return this.tool.isFreehand === true;
  }

  /** Number of points that the user has to set. Infinite if they can set as many as they like. */
  private get requiredPoints(): number {
    return this.tool.completePoints ? 1 : this.tool.points;
  }

  get activePoint(): DrawingPoint | null {
    return this.touch && !this.tool.isFreehand ? this.next : null;
  }

  get drawing(): Drawing {
    const { coordinates } = this.board;
    const points = this.next ? [...this.points, this.next] : this.points;
    const [first] = points;
    if (!first) return this.initialDrawing;
    if (this.tool.staysOnScreen)
      return {
        ...this.initialDrawing,
        place: coordinates.panePositionAt(coordinates.spotOf(first)),
      };
    return {
      ...this.initialDrawing,
      points: this.tool.completePoints?.(first, coordinates) ?? points,
    };
  }

  /** Shows the next point under a mouse that isn't pressed. */
  hover(at: Point) {
    this.next = this.tool.isFreehand ? null : this.board.snap(at);
  }

  down(at: Point, startTime: Millis) {
    this.touch = { start: at, startTime, points: this.points };
    this.next = this.pointAt(at);
  }

  move(at: Point, time: Millis) {
    const { touch } = this;
    if (this.tool.isFreehand) this.addNext();
    else if (touch && this.drawsFirstLine(touch, at, time))
      this.points = [this.pointAt(touch.start)];
    this.next = this.pointAt(at);
  }

  up(at: Point) {
    const isEnd = this.canEnd && this.isNearLast(at);
    const next = this.pointAt(at);
    this.next = isEnd || deepEquals(next, this.points.at(-1)) ? null : next;
    this.addNext();
    this.touch = null;
    if (this.tool.isFreehand) this.points = this.simplifyPoints();
    if (isEnd || this.tool.isFreehand || this.points.length >= this.requiredPoints) this.end();
  }

  end() {
    this.next = null;
    this.onComplete(this.drawing);
  }

  cancel() {
    this.points = this.touch?.points ?? this.points;
    this.next = null;
    this.touch = null;
  }

  /**
   * Whether the user can end the drawing now. Only possible if it can have any number of points,
   * and has at least two.
   */
  get canEnd(): boolean {
    return (
      this.requiredPoints === Number.POSITIVE_INFINITY &&
      !this.tool.isFreehand &&
      this.points.length > 1
    );
  }

  private pointAt(at: Point): DrawingPoint {
    return this.tool.isFreehand
      ? this.board.coordinates.pointAt(at, { snapsToCandle: false })
      : this.board.snap(at);
  }

  private addNext() {
    if (this.next) this.points = [...this.points, this.next];
    this.next = null;
  }

  private drawsFirstLine({ startTime, start }: Touch, at: Point, time: Millis): boolean {
    const isFirst = this.points.length === 0 && this.requiredPoints > 1;
    return isFirst && distanceOf(start, at) > DRAG_THRESHOLD && time - startTime < MAX_REST;
  }

  private isNearLast(at: Point): boolean {
    const last = this.points.at(-1);
    return (
      last !== undefined &&
      distanceOf(this.board.coordinates.spotOf(last), at) < SAME_POINT_DISTANCE
    );
  }

  private simplifyPoints(): DrawingPoint[] {
    const spots = this.points.map((point) =>
      this.board.coordinates.spotOf(point, { snapsToCandle: false }),
    );
    return (simplify(spots, MAX_DEVIATION, HIGH_QUALITY) as typeof spots).map(
      ({ price, time }) => ({
        time,
        price,
      }),
    );
  }
}
