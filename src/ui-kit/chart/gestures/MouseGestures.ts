import type { ChartView } from '../ChartView';
import type { Millis, Point, Px } from '../units';
import { Fling } from './Fling';
import { VelocityTracker } from './VelocityTracker';
import { loadOlderIfNear, zoomAnchorAt, zoomCandles } from './zoomCandles';

const DRAG_THRESHOLD: Px = 3;

/**
 * Returns by how much a turn of the wheel changes the width of a candle. Grows with the turn, but
 * always stays below a pixel. `speed` is from 1 to 30.
 */
export function wheelZoomStep(turn: Px, speed: number): Px {
  const steepness = (speed - 1) / 29;
  return Math.sign(turn) / (1 + Math.exp(-steepness * (Math.log(Math.abs(turn)) - 1)));
}

/**
 * Dragging scrolls the chart, and the wheel zooms it. The crosshair follows the mouse until the
 * user clicks.
 */
export class MouseGestures {
  private readonly fling: Fling;
  private velocityTracker = new VelocityTracker();
  private pressedAt: Point | null = null;
  private lastX: Px | null = null;
  private hidesCross = false;

  constructor(private readonly view: ChartView) {
    this.fling = new Fling(view.chart);
  }

  stop() {
    this.fling.stop();
  }

  down(point: Point) {
    this.stop();
    this.pressedAt = point;
    this.lastX = null;
    this.velocityTracker = new VelocityTracker();
  }

  move(point: Point, time: Millis) {
    const { chart } = this.view;
    if (
      this.pressedAt &&
      (this.lastX !== null || Math.abs(point.x - this.pressedAt.x) >= DRAG_THRESHOLD)
    ) {
      chart.viewport.setOffset(chart.viewport.offset + point.x - (this.lastX ?? point.x));
      this.lastX = point.x;
      this.velocityTracker.add(point.x, time);
      loadOlderIfNear(chart);
    }
    if (chart.overlay?.hover(point)) chart.viewport.clearCross();
    else if (!this.hidesCross) chart.viewport.showCross(point);
  }

  up(point: Point, time: Millis) {
    const isClick = this.pressedAt !== null && this.lastX === null;
    this.pressedAt = null;
    if (isClick) this.click(point);
    else this.fling.start(this.velocityTracker.velocityAt(time));
  }

  leave() {
    this.hidesCross = false;
    this.view.chart.viewport.clearCross();
  }

  /** Browsers report a pinch on a trackpad as a wheel event with the control key pressed. */
  wheel({ ctrlKey, deltaX, deltaY }: WheelEvent, { x }: Point) {
    const { chart } = this.view;
    const { scaleSpeed } = chart.scene.config.gesture;
    const isTurn = Math.abs(deltaY) > 1 && Math.abs(deltaY) > Math.abs(deltaX);
    if (!ctrlKey && !isTurn) return;
    const change = ctrlKey ? (-deltaY / 100) * scaleSpeed : wheelZoomStep(deltaY, scaleSpeed);
    zoomCandles(chart, change, { anchor: zoomAnchorAt(chart, x), x });
    loadOlderIfNear(chart);
  }

  private click(point: Point) {
    const { overlay, viewport } = this.view.chart;
    if (this.view.isScrollToLatestLabel(point)) return viewport.resetToLatest();
    if (overlay?.tap(point)) return viewport.clearCross();
    this.hidesCross = viewport.cross !== null;
    if (this.hidesCross) viewport.clearCross();
    else viewport.showCross(point);
  }
}
