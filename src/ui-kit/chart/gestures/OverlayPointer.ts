import type { ChartController } from '../ChartController';
import type { Millis, Point } from '../units';
import type { TouchGestures } from './TouchGestures';

/** Passes a finger or the mouse to the overlay of the chart, if the overlay accepts it. */
export class OverlayPointer {
  private active: { readonly finger: number; readonly at: Point } | null = null;

  constructor(
    private readonly chart: ChartController,
    private readonly touch: TouchGestures,
  ) {}

  get isActive(): boolean {
    return this.active !== null;
  }

  /**
   * If a second finger comes down, the chart takes over both, to zoom. Like the other methods,
   * returns whether the overlay has handled the event.
   */
  down(finger: number, at: Point, time: Millis): boolean {
    const { active } = this;
    if (active) {
      this.cancel(active.finger);
      this.touch.down(active.finger, active.at);
      return false;
    }
    if (this.touch.isTouched || !this.chart.overlay?.down(at, time)) return false;
    this.chart.viewport.clearCross();
    this.active = { finger, at };
    return true;
  }

  move(finger: number, at: Point, time: Millis): boolean {
    if (this.active?.finger !== finger) return false;
    this.active = { finger, at };
    this.chart.overlay?.move(at, time);
    return true;
  }

  up(finger: number, at: Point): boolean {
    if (this.active?.finger !== finger) return false;
    this.active = null;
    this.chart.overlay?.up(at);
    return true;
  }

  cancel(finger: number): boolean {
    if (this.active?.finger !== finger) return false;
    this.active = null;
    this.chart.overlay?.cancel();
    return true;
  }
}
