import type { ChartController } from '@/ui-kit/chart';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

const DURATION_MS = 260;
const SHORTEST_MS = 90;

const slowAtBothEnds = (time: number) => (time < 0.5 ? 4 * time ** 3 : 1 - (2 - 2 * time) ** 3 / 2);

/** Lets a chart grow for a while and gives it back the height that the user has set. */
export class ChartHeight {
  private frame = 0;
  /** How much of the whole way lay before the last change, and how much of that is done. */
  private way = { length: 1, done: 1 };

  constructor(private readonly chart: ChartController) {}

  get isGliding(): boolean {
    return this.frame !== 0;
  }

  enlargeTo(height: number) {
    if (Math.abs(height - this.present) >= 1) this.glideTo(height);
  }

  restore() {
    this.glideTo(this.chart.usualHeight, () => this.chart.setPassingHeight(null));
  }

  private get present(): number {
    return this.chart.state.getState().mainHeight;
  }

  /** Turned back half-way, it needs the rest of the time only. */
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
      this.chart.setPassingHeight(from + (height - from) * slowAtBothEnds(time));
      this.frame = requestAnimationFrame(time < 1 ? step : end);
    };
    // The last height is drawn by then, so the page can be measured again.
    const end = () => {
      this.frame = 0;
      onEnd();
    };
    this.frame = requestAnimationFrame(step);
  }
}
