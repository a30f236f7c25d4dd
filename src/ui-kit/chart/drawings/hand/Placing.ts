import simplify from 'simplify-js';
import { deepEquals } from '@/lib/deepEquals';
import type { Millis, Point, Px } from '../../units';
import type { Tool } from '../tools/Tool';
import type { Drawing, DrawingPoint, DrawingProgress } from '../types';
import type { Board, Hand } from './Hand';

/** A finger that moves on sooner draws a line from where it came down; one that stays sets a point. */
const REST: Millis = 250;
const SLOP: Px = 8;
/** What a line drawn by hand may lose of its turns. */
const DETAIL: Px = 0.7;
/** A finger that comes back this near to the last point ends a line of any length. */
const SAME: Px = 14;

interface Touch {
  readonly start: Point;
  readonly since: Millis;
  /** What had been set before. */
  readonly points: readonly DrawingPoint[];
}

const distanceOf = (a: Point, b: Point): Px => Math.hypot(a.x - b.x, a.y - b.y);

/** A drawing in the making: every finger sets a point, where it is lifted. */
export class Placing implements Hand {
  private points: readonly DrawingPoint[] = [];
  /** Under the finger or the mouse, not set yet. */
  private next: DrawingPoint | null = null;
  private touch: Touch | null = null;

  constructor(
    private readonly board: Board,
    private readonly begun: Drawing,
    private readonly tool: Tool,
    private readonly onComplete: (drawing: Drawing) => void,
  ) {}

  get progress(): DrawingProgress | null {
    const { isFreehand } = this.tool;
    const of = Number.isFinite(this.wanted) ? this.wanted : null;
    return isFreehand ? null : { set: this.points.length, of };
  }

  get isFreehand(): boolean {
    return this.tool.isFreehand === true;
  }

  /** How many points the user sets. */
  private get wanted(): number {
    return this.tool.spread ? 1 : this.tool.points;
  }

  /** To be shown enlarged. */
  get held(): DrawingPoint | null {
    return this.touch && !this.tool.isFreehand ? this.next : null;
  }

  get drawing(): Drawing {
    const { space } = this.board;
    const points = this.next ? [...this.points, this.next] : this.points;
    const [first] = points;
    if (!first) return this.begun;
    if (this.tool.staysOnScreen)
      return { ...this.begun, place: space.placeAt(space.spotOf(first)) };
    return { ...this.begun, points: this.tool.spread?.(first, space) ?? points };
  }

  /** A mouse shows the point to come without being pressed. */
  hover(at: Point) {
    this.next = this.tool.isFreehand ? null : this.board.snap(at);
  }

  down(at: Point, since: Millis) {
    this.touch = { start: at, since, points: this.points };
    this.next = this.pointAt(at);
  }

  move(at: Point, time: Millis) {
    const { touch } = this;
    if (this.tool.isFreehand) this.setNext();
    else if (touch && this.drawsFirstLine(touch, at, time))
      this.points = [this.pointAt(touch.start)];
    this.next = this.pointAt(at);
  }

  up(at: Point) {
    const isEnd = this.canEnd && this.isNearLast(at);
    const next = this.pointAt(at);
    this.next = isEnd || deepEquals(next, this.points.at(-1)) ? null : next;
    this.setNext();
    this.touch = null;
    if (this.tool.isFreehand) this.points = this.withoutDetails();
    if (isEnd || this.tool.isFreehand || this.points.length >= this.wanted) this.end();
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

  /** A line of any length is complete whenever the user says so. */
  get canEnd(): boolean {
    return (
      this.wanted === Number.POSITIVE_INFINITY && !this.tool.isFreehand && this.points.length > 1
    );
  }

  private pointAt(at: Point): DrawingPoint {
    return this.tool.isFreehand ? this.board.space.pointAt(at, true) : this.board.snap(at);
  }

  private setNext() {
    if (this.next) this.points = [...this.points, this.next];
    this.next = null;
  }

  private drawsFirstLine({ since, start }: Touch, at: Point, time: Millis): boolean {
    const isFirst = this.points.length === 0 && this.wanted > 1;
    return isFirst && distanceOf(start, at) > SLOP && time - since < REST;
  }

  private isNearLast(at: Point): boolean {
    const last = this.points.at(-1);
    return last !== undefined && distanceOf(this.board.space.spotOf(last), at) < SAME;
  }

  private withoutDetails(): DrawingPoint[] {
    const spots = this.points.map((point) => this.board.space.spotOf(point, true));
    return (simplify(spots, DETAIL, true) as typeof spots).map(({ price, time }) => ({
      time,
      price,
    }));
  }
}
