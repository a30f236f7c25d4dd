import { vibrateBriefly } from '@/platform/haptics';

/**
 * Time constant of a spin in milliseconds: after this time, about a third of the distance is left.
 */
const SPIN_MS = 320;
/**
 * In milliseconds. If the finger has stopped for longer than this before it is lifted, the wheel
 * doesn't spin.
 */
const MAX_PAUSE_MS = 60;

/**
 * Motion of a wheel, measured in rows. The wheel follows the finger, then spins on with the
 * finger's speed. The row where it will stop is known as soon as it starts to spin.
 */
export class WheelMotion {
  position = 0;
  /** Row where the wheel is, or where it will stop. `NaN` before the first `jumpTo`. */
  target = Number.NaN;
  /** Null if the wheel has no end. */
  lastRow: number | null = null;
  readonly #draw: (position: number) => void;
  #frame = 0;
  #speed = 0;
  #movedAt = 0;

  constructor(render: (position: number) => void) {
    this.#draw = render;
  }

  jumpTo(row: number) {
    this.#stop();
    this.target = row;
    this.position = row;
    this.#draw(row);
  }

  /** Called when a finger touches the wheel. Returns whether this stopped a spin. */
  hold(now: number): boolean {
    const wasTurning = this.#frame !== 0;
    this.#stop();
    this.#speed = 0;
    this.#movedAt = now;
    return wasTurning;
  }

  /**
   * Moves the wheel with the finger. Beyond the first and the last row, it moves only a third as
   * far.
   */
  pull(rows: number, now: number) {
    const isBeyond = this.position !== this.#within(this.position);
    const moved = isBeyond ? rows / 3 : rows;
    const elapsed = Math.max(1, now - this.#movedAt);
    this.#speed = elapsed > MAX_PAUSE_MS ? 0 : this.#speed * 0.3 + (moved / elapsed) * 0.7;
    this.#movedAt = now;
    this.#moveTo(this.position + moved);
  }

  /** Called when the finger is lifted. Returns the row where the wheel will stop. */
  release(now: number): number {
    const spinDistance = now - this.#movedAt > MAX_PAUSE_MS ? 0 : this.#speed * SPIN_MS;
    return this.turnTo(Math.round(this.position + spinDistance));
  }

  turnTo(row: number): number {
    this.#stop();
    this.target = this.#within(row);
    const distance = this.position - this.target;
    // Short distances take less time. Otherwise the wheel would seem to creep.
    const timeConstant = Math.min(SPIN_MS, 100 + 30 * Math.abs(distance));
    const start = performance.now();
    const step = (now: number) => {
      const remaining = distance * Math.exp((start - now) / timeConstant);
      const hasArrived = Math.abs(remaining) < 0.01;
      this.#frame = hasArrived ? 0 : requestAnimationFrame(step);
      this.#moveTo(hasArrived ? this.target : this.target + remaining);
    };
    this.#frame = requestAnimationFrame(step);
    return this.target;
  }

  #stop() {
    cancelAnimationFrame(this.#frame);
    this.#frame = 0;
  }

  #within(row: number) {
    return this.lastRow === null ? row : Math.min(this.lastRow, Math.max(0, row));
  }

  #moveTo(position: number) {
    if (Math.round(position) !== Math.round(this.position)) vibrateBriefly();
    this.position = position;
    this.#draw(position);
  }
}
