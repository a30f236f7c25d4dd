import type { ChartController } from '@/ui-kit/chart';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

const DURATION_MS = 260;
const MIN_DURATION_MS = 90;

const easeInOut = (progress: number) =>
  progress < 0.5 ? 4 * progress ** 3 : 1 - (2 - 2 * progress) ** 3 / 2;

/**
 * Animates the height of a chart: enlarges it temporarily, and restores the height that the user
 * has set.
 */
export class ChartHeightAnimation {
  private frame = 0;
  /**
   * Last animation, to shorten the next one if this was interrupted. `length` is the part of the
   * full distance that it had to cover, `done` the part of `length` that it has covered. Both are
   * from 0 to 1.
   */
  private lastAnimation = { length: 1, done: 1 };

  constructor(private readonly chart: ChartController) {}

  get isAnimating(): boolean {
    return this.frame !== 0;
  }

  enlargeTo(height: number) {
    if (Math.abs(height - this.currentHeight) >= 1) this.animateTo(height);
  }

  restore() {
    this.animateTo(this.chart.savedHeight, () => this.chart.overrideHeight(null));
  }

  private get currentHeight(): number {
    return this.chart.state.getState().mainHeight;
  }

  /** An animation that is reversed half-way takes only half as long. */
  private animateTo(height: number, onEnd = () => {}) {
    cancelAnimationFrame(this.frame);
    const from = this.currentHeight;
    const start = performance.now();
    const { length, done } = this.lastAnimation;
    const animation = { length: 1 - length * (1 - done), done: 0 };
    const duration = Math.max(MIN_DURATION_MS, animation.length * DURATION_MS);
    this.lastAnimation = animation;
    const step = (now: number) => {
      const progress = prefersReducedMotion() ? 1 : Math.min((now - start) / duration, 1);
      animation.done = progress;
      this.chart.overrideHeight(from + (height - from) * easeInOut(progress));
      this.frame = requestAnimationFrame(progress < 1 ? step : end);
    };
    // Runs one frame after the last step. By then the final height is rendered, and the page can be
    // measured again.
    const end = () => {
      this.frame = 0;
      onEnd();
    };
    this.frame = requestAnimationFrame(step);
  }
}
