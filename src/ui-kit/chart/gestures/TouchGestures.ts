import type { ChartView } from '../ChartView';
import { containsPoint, type Millis, type Point, type Px } from '../units';
import { Fling } from './Fling';
import { VelocityTracker } from './VelocityTracker';
import { loadOlderIfNear, type Zoom, zoomAnchorAt, zoomCandles } from './zoomCandles';

/** Width of the area along the right edge of the candle pane where a drag stretches the prices. */
const PRICE_AXIS_WIDTH: Px = 72;
/** If a finger moves less than this, the touch is a tap or a long press. */
const DRAG_THRESHOLD: Px = 8;
const LONG_PRESS_DURATION: Millis = 500;

/** What a drag moves. */
type Target = 'candles' | 'candles and prices' | 'price axis' | 'crosshair';

interface Pinch extends Zoom {
  readonly distance: Px;
  scale: number;
  /** Horizontal positions of both fingers when they last scrolled the chart together. */
  from: readonly [Px, Px];
}

/**
 * Returns how far both fingers have moved in the same direction. Returns 0 if only one has moved.
 */
function sharedDistance(one: Px, other: Px): Px {
  if (one * other <= 0) return 0;
  return Math.sign(one) * Math.min(Math.abs(one), Math.abs(other));
}

const distanceOf = (a: Point, b: Point): Px => Math.hypot(a.x - b.x, a.y - b.y);

/**
 * Returns the position at which the finger had moved by `DRAG_THRESHOLD`. The drag is measured from
 * there, because the chart would jump otherwise.
 */
function dragOrigin({ x, y }: Point, point: Point): Point {
  const part = DRAG_THRESHOLD / distanceOf({ x, y }, point);
  return { x: x + (point.x - x) * part, y: y + (point.y - y) * part };
}

/** Scrolls the chart or moves the crosshair with one finger, and scrolls and zooms with two. */
export class TouchGestures {
  private readonly fingers = new Map<number, Point>();
  private readonly fling: Fling;
  private target: Target = 'candles';
  private start: Point = { x: 0, y: 0 };
  private hasMoved = false;
  /**
   * Whether the drag began horizontally while the price range followed the candles. Such a drag
   * doesn't move the prices.
   */
  private keepsPrices = false;
  private velocityTracker = new VelocityTracker();
  private longPressTimer: ReturnType<typeof setTimeout> | undefined;
  private isLongPress = false;
  private pinch: Pinch | null = null;

  constructor(private readonly view: ChartView) {
    this.fling = new Fling(view.chart);
  }

  /**
   * Whether the browser must not scroll the page during the current touch. With one finger on the
   * candles it may: a vertical drag scrolls the page, a horizontal one the chart.
   */
  get blocksPageScroll(): boolean {
    return this.fingers.size > 1 || (this.fingers.size === 1 && this.target !== 'candles');
  }

  get isTouched(): boolean {
    return this.fingers.size > 0;
  }

  stop() {
    clearTimeout(this.longPressTimer);
    this.fling.stop();
  }

  down(finger: number, point: Point) {
    this.stop();
    this.fingers.set(finger, point);
    if (this.fingers.size === 2) this.startPinch();
    if (this.fingers.size > 1) return;
    this.target = this.targetAt(point);
    this.startDrag(point, { hasMoved: false });
    this.longPressTimer = setTimeout(() => this.startLongPress(point), LONG_PRESS_DURATION);
  }

  move(finger: number, point: Point, time: Millis) {
    const before = this.fingers.get(finger);
    if (!before) return;
    const pinch = this.target === 'crosshair' ? null : this.pinch;
    if (!this.hasMoved && !pinch && distanceOf(before, point) < DRAG_THRESHOLD) return;
    clearTimeout(this.longPressTimer);
    this.fingers.set(finger, point);
    const from = this.hasMoved ? before : dragOrigin(before, point);
    if (!this.hasMoved) {
      const [horizontal, vertical] = [point.x - this.start.x, point.y - this.start.y].map(Math.abs);
      this.keepsPrices =
        this.view.chart.viewport.manualPriceRange === null &&
        Number(horizontal) >= Number(vertical);
    }
    this.hasMoved = true;
    if (pinch) return this.movePinch(pinch);
    this.velocityTracker.add(point.x, time);
    this.drag(point.x - from.x, point.y - from.y);
  }

  up(finger: number, time: Millis) {
    const point = this.fingers.get(finger);
    if (!point || !this.fingers.delete(finger)) return;
    clearTimeout(this.longPressTimer);
    const [remaining] = this.fingers.values();
    if (this.pinch && this.fingers.size < 2) this.endPinch(remaining);
    if (remaining) return;
    if (this.isLongPress) this.endLongPress();
    else if (!this.hasMoved) this.tap(point);
    else if (this.target.startsWith('candles'))
      this.fling.start(this.velocityTracker.velocityAt(time));
  }

  /** Called when the browser takes over the touch, for example to scroll the page. */
  cancel(finger: number) {
    clearTimeout(this.longPressTimer);
    this.fingers.delete(finger);
    this.pinch = null;
    if (this.isLongPress) this.endLongPress();
  }

  private startDrag(point: Point, { hasMoved }: { hasMoved: boolean }) {
    this.start = point;
    this.hasMoved = hasMoved;
    this.velocityTracker = new VelocityTracker();
  }

  private targetAt(point: Point): Target {
    const { movesPrices, scene, viewport } = this.view.chart;
    const { rect } = scene.main;
    if (viewport.cross) return 'crosshair';
    if (containsPoint({ ...rect, left: rect.right - PRICE_AXIS_WIDTH }, point)) return 'price axis';
    const canMovePrices = movesPrices || viewport.manualPriceRange !== null;
    return canMovePrices && containsPoint(rect, point) ? 'candles and prices' : 'candles';
  }

  private drag(dx: Px, dy: Px) {
    const { chart } = this.view;
    const { cross } = chart.viewport;
    if (this.target === 'crosshair') {
      if (cross) chart.viewport.showCross({ x: cross.x + dx, y: cross.y + dy });
    } else if (this.target === 'price axis') chart.viewport.stretchPrices(dy);
    else {
      if (this.target === 'candles and prices' && !this.keepsPrices) chart.viewport.movePrices(dy);
      chart.viewport.setOffset(chart.viewport.offset + dx);
      loadOlderIfNear(chart);
    }
  }

  private startPinch() {
    const [a, b] = this.fingers.values();
    if (!a || !b) return;
    const x = (a.x + b.x) / 2;
    this.pinch = {
      anchor: zoomAnchorAt(this.view.chart, x),
      x,
      distance: distanceOf(a, b),
      scale: 1,
      from: [a.x, b.x],
    };
  }

  private movePinch(pinch: NonNullable<typeof this.pinch>) {
    const [a, b] = this.fingers.values();
    if (!a || !b || pinch.distance === 0) return;
    const scale = distanceOf(a, b) / pinch.distance;
    const { chart } = this.view;
    const { scaleSpeed } = chart.scene.config.gesture;
    zoomCandles(chart, (scale - pinch.scale) * scaleSpeed, pinch);
    pinch.scale = scale;
    const [fromA, fromB] = pinch.from;
    const distance = sharedDistance(a.x - fromA, b.x - fromB);
    if (distance === 0) return;
    pinch.from = [fromA + distance, fromB + distance];
    chart.viewport.setOffset(chart.viewport.offset + distance);
    loadOlderIfNear(chart);
  }

  /** The remaining finger continues to scroll the chart. */
  private endPinch(remaining: Point | undefined) {
    this.pinch = null;
    if (remaining) this.startDrag(remaining, { hasMoved: true });
  }

  private startLongPress(point: Point) {
    const { scene, viewport } = this.view.chart;
    if (viewport.cross || !scene.config.gesture.supportLongPress) return;
    viewport.showCross(point);
    this.isLongPress = true;
    this.target = 'crosshair';
  }

  private endLongPress() {
    this.isLongPress = false;
    this.view.chart.viewport.clearCross();
  }

  private tap(point: Point) {
    const { overlay, viewport } = this.view.chart;
    if (this.view.isScrollToLatestLabel(point)) viewport.resetToLatest();
    else if (overlay?.tap(point)) viewport.clearCross();
    else if (viewport.cross) viewport.clearCross();
    else viewport.showCross(point);
  }
}
