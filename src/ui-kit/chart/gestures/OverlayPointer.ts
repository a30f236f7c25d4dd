import type { ChartController } from '../ChartController';
import type { Millis, Point } from '../units';
import type { TouchGestures } from './TouchGestures';

/** Passes a finger or the mouse to the overlay of the chart, if the overlay accepts it. */
export class OverlayPointer {
  private held: { readonly finger: number; readonly at: Point } | null = null;

  constructor(
    private readonly chart: ChartController,
    private readonly touch: TouchGestures,
  ) {}

  get isHeld(): boolean {
    return this.held !== null;
  }

  /**
   * If a second finger comes down, the chart takes over both, to zoom. Like the other methods,
   * returns whether the overlay has handled the event.
   */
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
