import type { ChartController } from '../ChartController';
import { clamp, type Millis, type Px } from '../units';
import { curveFromName } from './curves';
import { askForOlder } from './zoomCandles';

/** Faster flings glide longer, up to the limit. */
export function flingDuration(maxDuration: Millis, velocity: number): Millis {
  const speed = Math.abs(velocity);
  return speed <= 1 ? 0 : clamp(Math.round((Math.log(speed) * maxDuration) / 10), 0, maxDuration);
}

/** The candles glide on after a quick drag, slower and slower. */
export class Fling {
  private frame = 0;

  constructor(private readonly chart: ChartController) {}

  stop() {
    cancelAnimationFrame(this.frame);
  }

  /** `velocity` in pixels a second; positive towards older candles. */
  start(velocity: number) {
    this.stop();
    const { scene, time, view } = this.chart;
    const { isInertialPan, tolerance } = scene.config.gesture;
    const duration = flingDuration(tolerance.maxDuration, velocity);
    const distance = velocity * tolerance.distanceFactor;
    const canMove = time.clampOffset(view.offset + distance) !== view.offset;
    if (!isInertialPan || duration <= 1 || !canMove) return askForOlder(this.chart);
    askForOlder(this.chart, distance);
    this.glide(distance, duration, curveFromName(tolerance.curvestr));
  }

  private glide(distance: Px, duration: Millis, curve: (time: number) => number) {
    const start = performance.now();
    let covered = 0;
    const step = () => {
      const time = clamp((performance.now() - start) / duration, 0, 1);
      const next = distance * curve(time);
      const { view } = this.chart;
      const before = view.offset;
      view.setOffset(before + next - covered);
      covered = next;
      const isAtEnd = view.offset === before && time > 0;
      if (time < 1 && !isAtEnd) this.frame = requestAnimationFrame(step);
      else askForOlder(this.chart);
    };
    this.frame = requestAnimationFrame(step);
  }
}
