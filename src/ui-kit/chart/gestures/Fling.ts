/*
 * Moves the chart on after a drag by changing the viewport's offset in animation frames. The
 * velocity sets both distance and duration, and a configured curve spreads the distance over that
 * time. Starting first cancels a glide that is still running, so two never compete.
 */
import type { ChartController } from '../ChartController';
import { clamp, type Millis, type Px } from '../units';
import { curveFromName } from './curves';
import { loadOlderIfNear } from './zoomCandles';

/** Returns how long the chart keeps scrolling: longer after faster flings, up to `maxDuration`. */
export function flingDuration(maxDuration: Millis, velocity: number): Millis {
  const speed = Math.abs(velocity);
  // At a speed of 1 or less, the logarithm would be zero or negative. With a `maxDuration` of
  // 1000, a speed of 1000 gives 6.91 * 1000 / 10, or 691 ms.
  return speed <= 1 ? 0 : clamp(Math.round((Math.log(speed) * maxDuration) / 10), 0, maxDuration);
}

/** Keeps scrolling after a quick drag, and slows down gradually. */
export class Fling {
  private frame = 0;

  constructor(private readonly chart: ChartController) {}

  stop() {
    cancelAnimationFrame(this.frame);
  }

  /** `velocity` is in pixels per second, and positive towards older candles. */
  start(velocity: number) {
    this.stop();
    const { scene, time, viewport } = this.chart;
    const { isInertialPan, tolerance } = scene.config.gesture;
    const duration = flingDuration(tolerance.maxDuration, velocity);
    const distance = velocity * tolerance.distanceFactor;
    const canMove = time.clampOffset(viewport.offset + distance) !== viewport.offset;
    if (!isInertialPan || duration <= 1 || !canMove) return loadOlderIfNear(this.chart);
    loadOlderIfNear(this.chart, distance);
    this.glide(distance, duration, curveFromName(tolerance.curvestr));
  }

  private glide(distance: Px, duration: Millis, curve: (time: number) => number) {
    const start = performance.now();
    let covered = 0;
    const step = () => {
      const time = clamp((performance.now() - start) / duration, 0, 1);
      const next = distance * curve(time);
      const { viewport } = this.chart;
      const before = viewport.offset;
      // Adds only the part since the last frame, so offset changes made elsewhere during the glide
      // are kept.
      viewport.setOffset(before + next - covered);
      covered = next;
      // At time 0 the chart may not have moved yet, which doesn't mean that it has reached its
      // limit.
      const isAtEnd = viewport.offset === before && time > 0;
      if (time < 1 && !isAtEnd) this.frame = requestAnimationFrame(step);
      else loadOlderIfNear(this.chart);
    };
    this.frame = requestAnimationFrame(step);
  }
}
