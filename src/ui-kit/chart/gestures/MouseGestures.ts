import type { ChartView } from '../ChartView';
import type { Millis, Point, Px } from '../units';
import { Fling } from './Fling';
import { Trail } from './Trail';
import { anchorAt, askForOlder, zoomCandles } from './zoomCandles';

const SLOP: Px = 3;

/** How much wider a turn of the wheel makes a candle: less than a pixel, more for a larger turn. */
export function wheelStep(turn: Px, speed: number): Px {
  const steepness = (speed - 1) / 29;
  return Math.sign(turn) / (1 + Math.exp(-steepness * (Math.log(Math.abs(turn)) - 1)));
}

/** The cross-hair follows the mouse until a click; dragging moves the candles, the wheel zooms. */
export class MouseGestures {
  private readonly fling: Fling;
  private trail = new Trail();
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
    this.trail = new Trail();
  }

  move(point: Point, time: Millis) {
    const { chart } = this.view;
    if (this.pressedAt && (this.lastX !== null || Math.abs(point.x - this.pressedAt.x) >= SLOP)) {
      chart.view.setOffset(chart.view.offset + point.x - (this.lastX ?? point.x));
      this.lastX = point.x;
      this.trail.add(point.x, time);
      askForOlder(chart);
    }
    if (chart.overlay?.hover(point)) chart.view.clearCross();
    else if (!this.hidesCross) chart.view.showCross(point);
  }

  up(point: Point, time: Millis) {
    const isClick = this.pressedAt !== null && this.lastX === null;
    this.pressedAt = null;
    if (isClick) this.click(point);
    else this.fling.start(this.trail.velocityAt(time));
  }

  leave() {
    this.hidesCross = false;
    this.view.chart.view.clearCross();
  }

  /** A trackpad reports two spreading fingers as a wheel with the control key held. */
  wheel({ ctrlKey, deltaX, deltaY }: WheelEvent, { x }: Point) {
    const { chart } = this.view;
    const { scaleSpeed } = chart.scene.config.gesture;
    const isTurn = Math.abs(deltaY) > 1 && Math.abs(deltaY) > Math.abs(deltaX);
    if (!ctrlKey && !isTurn) return;
    const change = ctrlKey ? (-deltaY / 100) * scaleSpeed : wheelStep(deltaY, scaleSpeed);
    zoomCandles(chart, change, { anchor: anchorAt(chart, x), x });
    askForOlder(chart);
  }

  private click(point: Point) {
    const { overlay, view } = this.view.chart;
    if (this.view.isWayBack(point)) return view.resetToLatest();
    if (overlay?.tap(point)) return view.clearCross();
    this.hidesCross = view.cross !== null;
    if (this.hidesCross) view.clearCross();
    else view.showCross(point);
  }
}
