import type { ChartView } from '../ChartView';
import { contains, type Millis, type Point, type Px } from '../units';
import { Fling } from './Fling';
import { Trail } from './Trail';
import { anchorAt, askForOlder, type Zoom, zoomCandles } from './zoomCandles';

/** Along the right edge of the main pane a finger stretches the price axis. */
const PRICE_STRIP: Px = 72;
/** A finger that moves less than this taps or presses. */
const SLOP: Px = 8;
const LONG_PRESS: Millis = 500;

/** What the finger moves. */
type Target = 'candles' | 'candles and prices' | 'price axis' | 'cross-hair';

interface Pinch extends Zoom {
  readonly distance: Px;
  scale: number;
  /** Where each finger was when both had last moved the candles. */
  from: readonly [Px, Px];
}

/** How far two fingers have gone side by side: none of it when only one has moved. */
function sharedWay(one: Px, other: Px): Px {
  if (one * other <= 0) return 0;
  return Math.sign(one) * Math.min(Math.abs(one), Math.abs(other));
}

const distanceOf = (a: Point, b: Point): Px => Math.hypot(a.x - b.x, a.y - b.y);

/** The chart starts to move from here, without a jump. */
function edgeOfSlop({ x, y }: Point, point: Point): Point {
  const part = SLOP / distanceOf({ x, y }, point);
  return { x: x + (point.x - x) * part, y: y + (point.y - y) * part };
}

/** One finger moves the chart or the cross-hair; two move it too, and make the candles wider. */
export class TouchGestures {
  private readonly fingers = new Map<number, Point>();
  private readonly fling: Fling;
  private target: Target = 'candles';
  private start: Point = { x: 0, y: 0 };
  private hasMoved = false;
  /** Prices stay as they fit until a mainly upright drag takes them in hand. */
  private isLevel = false;
  private trail = new Trail();
  private pressTimer: ReturnType<typeof setTimeout> | undefined;
  private isPressed = false;
  private pinch: Pinch | null = null;

  constructor(private readonly view: ChartView) {
    this.fling = new Fling(view.chart);
  }

  /** Otherwise the page may scroll: an upright drag over the candles is meant for it. */
  get isClaimed(): boolean {
    return this.fingers.size > 1 || (this.fingers.size === 1 && this.target !== 'candles');
  }

  get isTouched(): boolean {
    return this.fingers.size > 0;
  }

  stop() {
    clearTimeout(this.pressTimer);
    this.fling.stop();
  }

  down(finger: number, point: Point) {
    this.stop();
    this.fingers.set(finger, point);
    if (this.fingers.size === 2) this.startPinch();
    if (this.fingers.size > 1) return;
    this.target = this.targetAt(point);
    this.startDrag(point, false);
    this.pressTimer = setTimeout(() => this.press(point), LONG_PRESS);
  }

  move(finger: number, point: Point, time: Millis) {
    const before = this.fingers.get(finger);
    if (!before) return;
    const pinch = this.target === 'cross-hair' ? null : this.pinch;
    if (!this.hasMoved && !pinch && distanceOf(before, point) < SLOP) return;
    clearTimeout(this.pressTimer);
    this.fingers.set(finger, point);
    const from = this.hasMoved ? before : edgeOfSlop(before, point);
    if (!this.hasMoved) {
      const [across, down] = [point.x - this.start.x, point.y - this.start.y].map(Math.abs);
      this.isLevel = this.view.chart.view.priceAxis === null && Number(across) >= Number(down);
    }
    this.hasMoved = true;
    if (pinch) return this.spread(pinch);
    this.trail.add(point.x, time);
    this.drag(point.x - from.x, point.y - from.y);
  }

  up(finger: number, time: Millis) {
    const point = this.fingers.get(finger);
    if (!point || !this.fingers.delete(finger)) return;
    clearTimeout(this.pressTimer);
    const [left] = this.fingers.values();
    if (this.pinch && this.fingers.size < 2) this.endPinch(left);
    if (left) return;
    if (this.isPressed) this.endPress();
    else if (!this.hasMoved) this.tap(point);
    else if (this.target.startsWith('candles')) this.fling.start(this.trail.velocityAt(time));
  }

  /** The page scrolls after all, or something has come between. */
  cancel(finger: number) {
    clearTimeout(this.pressTimer);
    this.fingers.delete(finger);
    this.pinch = null;
    if (this.isPressed) this.endPress();
  }

  private startDrag(point: Point, hasMoved: boolean) {
    this.start = point;
    this.hasMoved = hasMoved;
    this.trail = new Trail();
  }

  private targetAt(point: Point): Target {
    const { movesPrices, scene, view } = this.view.chart;
    const { rect } = scene.main;
    if (view.cross) return 'cross-hair';
    if (contains({ ...rect, left: rect.right - PRICE_STRIP }, point)) return 'price axis';
    const isFree = movesPrices || view.priceAxis !== null;
    return isFree && contains(rect, point) ? 'candles and prices' : 'candles';
  }

  private drag(dx: Px, dy: Px) {
    const { chart } = this.view;
    const { cross } = chart.view;
    if (this.target === 'cross-hair') {
      if (cross) chart.view.showCross({ x: cross.x + dx, y: cross.y + dy });
    } else if (this.target === 'price axis') chart.view.stretchPrices(dy);
    else {
      if (this.target === 'candles and prices' && !this.isLevel) chart.view.movePrices(dy);
      chart.view.setOffset(chart.view.offset + dx);
      askForOlder(chart);
    }
  }

  private startPinch() {
    const [a, b] = this.fingers.values();
    if (!a || !b) return;
    const x = (a.x + b.x) / 2;
    this.pinch = {
      anchor: anchorAt(this.view.chart, x),
      x,
      distance: distanceOf(a, b),
      scale: 1,
      from: [a.x, b.x],
    };
  }

  private spread(pinch: NonNullable<typeof this.pinch>) {
    const [a, b] = this.fingers.values();
    if (!a || !b || pinch.distance === 0) return;
    const scale = distanceOf(a, b) / pinch.distance;
    const { chart } = this.view;
    const { scaleSpeed } = chart.scene.config.gesture;
    zoomCandles(chart, (scale - pinch.scale) * scaleSpeed, pinch);
    pinch.scale = scale;
    const [fromA, fromB] = pinch.from;
    const way = sharedWay(a.x - fromA, b.x - fromB);
    if (way === 0) return;
    pinch.from = [fromA + way, fromB + way];
    chart.view.setOffset(chart.view.offset + way);
    askForOlder(chart);
  }

  /** The finger that is left goes on to move the candles. */
  private endPinch(left: Point | undefined) {
    this.pinch = null;
    if (left) this.startDrag(left, true);
  }

  private press(point: Point) {
    const { scene, view } = this.view.chart;
    if (view.cross || !scene.config.gesture.supportLongPress) return;
    view.showCross(point);
    this.isPressed = true;
    this.target = 'cross-hair';
  }

  private endPress() {
    this.isPressed = false;
    this.view.chart.view.clearCross();
  }

  private tap(point: Point) {
    const { overlay, view } = this.view.chart;
    if (this.view.isWayBack(point)) view.resetToLatest();
    else if (overlay?.tap(point)) view.clearCross();
    else if (view.cross) view.clearCross();
    else view.showCross(point);
  }
}
