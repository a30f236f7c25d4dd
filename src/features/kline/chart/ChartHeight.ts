import type { ChartController } from '@/ui-kit/chart';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

const DURATION = 260;

const slowAtBothEnds = (time: number) => (time < 0.5 ? 4 * time ** 3 : 1 - (2 - 2 * time) ** 3 / 2);

/** Lets a chart grow for a while and gives it back the height that the user has set. */
export class ChartHeight {
  private usual: number | null = null;
  private frame = 0;

  constructor(private readonly chart: ChartController) {}

  get isGliding(): boolean {
    return this.frame !== 0;
  }

  enlargeTo(height: number) {
    this.usual ??= this.present;
    if (Math.abs(height - this.present) >= 1) this.glideTo(height);
  }

  restore() {
    if (this.usual === null) return;
    this.glideTo(this.usual, () => {
      this.usual = null;
      this.chart.settings.save();
    });
  }

  private get present(): number {
    return this.chart.state.getState().mainHeight;
  }

  /** Turned back half-way, it needs less time. */
  private glideTo(height: number, onEnd = () => {}) {
    cancelAnimationFrame(this.frame);
    const from = this.present;
    const start = performance.now();
    const step = (now: number) => {
      const time = prefersReducedMotion() ? 1 : Math.min((now - start) / DURATION, 1);
      const { width } = this.chart.state.getState().size;
      this.chart.setMainSize({ width, height: from + (height - from) * slowAtBothEnds(time) });
      this.frame = time < 1 ? requestAnimationFrame(step) : 0;
      if (time === 1) onEnd();
    };
    this.frame = requestAnimationFrame(step);
  }
}
