import type { ChartController } from '@/ui-kit/chart';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

const DURATION_MS = 260;
const SHORTEST_MS = 90;

const slowAtBothEnds = (time: number) => (time < 0.5 ? 4 * time ** 3 : 1 - (2 - 2 * time) ** 3 / 2);

/**
 * Animates the height of a chart: enlarges it temporarily, and restores the height that the user
 * has set.
 */
export class ChartHeightAnimation {
  private frame = 0;
  /**
   * Last animation: which part of the full distance it had to cover (`length`), and how much of
   * that it has covered (`done`). Both from 0 to 1.
   */
  private way = { length: 1, done: 1 };

  constructor(private readonly chart: ChartController) {}

  get isGliding(): boolean {
    return this.frame !== 0;
  }

  enlargeTo(height: number) {
    if (Math.abs(height - this.present) >= 1) this.glideTo(height);
  }

  restore() {
    this.glideTo(this.chart.savedHeight, () => this.chart.overrideHeight(null));
  }

  private get present(): number {
    return this.chart.state.getState().mainHeight;
  }

  /** An animation that is reversed half-way takes only half as long. */
  private glideTo(height: number, onEnd = () => {}) {
    cancelAnimationFrame(this.frame);
    const from = this.present;
    const start = performance.now();
    const { length, done } = this.way;
    const way = { length: 1 - length * (1 - done), done: 0 };
    const duration = Math.max(SHORTEST_MS, way.length * DURATION_MS);
    this.way = way;
    const step = (now: number) => {
      const time = prefersReducedMotion() ? 1 : Math.min((now - start) / duration, 1);
      way.done = time;
      this.chart.overrideHeight(from + (height - from) * slowAtBothEnds(time));
      this.frame = requestAnimationFrame(time < 1 ? step : end);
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
