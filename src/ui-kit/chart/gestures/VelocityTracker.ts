import type { Millis, Px } from '../units';

/** Only the movements in this time before the finger is lifted count. */
const MEASURED_TIME: Millis = 100;

/** Records the end of a drag, to find out how fast the finger was when it was lifted. */
export class VelocityTracker {
  private samples: { readonly x: Px; readonly time: Millis }[] = [];

  add(x: Px, time: Millis) {
    this.samples = this.samples.filter((sample) => time - sample.time < MEASURED_TIME);
    this.samples.push({ x, time });
  }

  /**
   * Returns the speed in pixels per second. Returns 0 if the finger rested before it was lifted.
   */
  velocityAt(time: Millis): number {
    const [first, ...others] = this.samples.filter((sample) => time - sample.time < MEASURED_TIME);
    const last = others.at(-1);
    if (!first || !last || last.time === first.time) return 0;
    return ((last.x - first.x) / (last.time - first.time)) * 1000;
  }
}
