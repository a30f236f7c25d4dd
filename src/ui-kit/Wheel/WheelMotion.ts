import { tick } from '@/platform/haptics';

/** Milliseconds after which a third of a spin is left. */
const SPIN = 320;
/** A finger that has rested for so long lets go of a wheel that stands still. */
const REST = 60;

/**
 * The turning of a wheel, counted in rows. It follows a finger, runs on with its speed, and knows
 * from the start of a spin where it will end.
 */
export class WheelMotion {
  position = 0;
  /** The row where it stands or will stand; none before it has been placed. */
  target = Number.NaN;
  /** Of a wheel that doesn't go round. */
  lastRow: number | null = null;
  readonly #draw: (position: number) => void;
  #frame = 0;
  #speed = 0;
  #movedAt = 0;

  constructor(draw: (position: number) => void) {
    this.#draw = draw;
  }

  jumpTo(row: number) {
    this.#stop();
    this.target = row;
    this.position = row;
    this.#draw(row);
  }

  /** A finger is on it. Answers whether that stopped a spin. */
  hold(now: number): boolean {
    const wasTurning = this.#frame !== 0;
    this.#stop();
    this.#speed = 0;
    this.#movedAt = now;
    return wasTurning;
  }

  /** Moves along with a finger, beyond its ends by a third only. */
  pull(rows: number, now: number) {
    const isBeyond = this.position !== this.#within(this.position);
    const moved = isBeyond ? rows / 3 : rows;
    const elapsed = Math.max(1, now - this.#movedAt);
    this.#speed = elapsed > REST ? 0 : this.#speed * 0.3 + (moved / elapsed) * 0.7;
    this.#movedAt = now;
    this.#moveTo(this.position + moved);
  }

  /** The finger is gone. Answers the row where the wheel comes to rest. */
  release(now: number): number {
    const run = now - this.#movedAt > REST ? 0 : this.#speed * SPIN;
    return this.turnTo(Math.round(this.position + run));
  }

  turnTo(row: number): number {
    this.#stop();
    this.target = this.#within(row);
    const way = this.position - this.target;
    // A row or two are soon done, or the wheel would seem to creep into its place.
    const pace = Math.min(SPIN, 100 + 30 * Math.abs(way));
    const start = performance.now();
    const step = (now: number) => {
      const left = way * Math.exp((start - now) / pace);
      const isThere = Math.abs(left) < 0.01;
      this.#frame = isThere ? 0 : requestAnimationFrame(step);
      this.#moveTo(isThere ? this.target : this.target + left);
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
    if (Math.round(position) !== Math.round(this.position)) tick();
    this.position = position;
    this.#draw(position);
  }
}
