import type { ChartController } from '../ChartController';
import type { Millis, Point } from '../units';
import type { TouchGestures } from './TouchGestures';

/** The finger, or the mouse, that what lies on the chart has taken from it. */
export class OverlayFinger {
  private held: { readonly finger: number; readonly at: Point } | null = null;

  constructor(
    private readonly chart: ChartController,
    private readonly touch: TouchGestures,
  ) {}

  get isHeld(): boolean {
    return this.held !== null;
  }

  /** A second finger gives both to the chart, to zoom. Answers, as all here, whether it was taken. */
  down(finger: number, at: Point, time: Millis): boolean {
    const { held } = this;
    if (held) {
      this.cancel(held.finger);
      this.touch.down(held.finger, held.at);
      return false;
    }
    if (this.touch.isTouched || !this.chart.overlay?.down(at, time)) return false;
    this.chart.view.clearCross();
    this.held = { finger, at };
    return true;
  }

  move(finger: number, at: Point, time: Millis): boolean {
    if (this.held?.finger !== finger) return false;
    this.held = { finger, at };
    this.chart.overlay?.move(at, time);
    return true;
  }

  up(finger: number, at: Point): boolean {
    if (this.held?.finger !== finger) return false;
    this.held = null;
    this.chart.overlay?.up(at);
    return true;
  }

  cancel(finger: number): boolean {
    if (this.held?.finger !== finger) return false;
    this.held = null;
    this.chart.overlay?.cancel();
    return true;
  }
}
