interface TabBox {
  readonly left: number;
  readonly width: number;
}

/**
 * Width of the underline in pixels, below the middle of the label. All other highlights are as wide
 * as the tab.
 */
const UNDERLINE_WIDTH = 20;

const interpolate = (from: number, to: number, fraction: number) => from + (to - from) * fraction;

/**
 * Moves the highlight of a tab bar and fades its labels, without a React render. The tabs are
 * measured whenever their sizes change, so that a tap doesn't have to wait for the measurement.
 */
export class TabHighlight {
  private tabBoxes: readonly TabBox[] = [];

  constructor(private readonly bar: HTMLElement) {}

  private get tabs(): HTMLElement[] {
    return [...this.bar.querySelectorAll<HTMLElement>('[role=tab]')];
  }

  /**
   * Measures the tabs and calls `onChange` whenever a tab changes its size, for example after a
   * change of the language, or the bar does: in right-to-left languages, the tabs then move.
   * Returns the function that stops this.
   */
  watch(onChange: () => void): () => void {
    const sizeObserver = new ResizeObserver(() => {
      this.measure();
      onChange();
    });
    for (const part of [this.bar, ...this.tabs]) sizeObserver.observe(part);
    return () => sizeObserver.disconnect();
  }

  private measure() {
    const isUnderline = this.bar.dataset.kind === 'underline';
    this.tabBoxes = this.tabs.map(({ offsetLeft: left, offsetWidth: width }) =>
      isUnderline
        ? { left: left + (width - UNDERLINE_WIDTH) / 2, width: UNDERLINE_WIDTH }
        : { left, width },
    );
  }

  /**
   * Moves the highlight to a position such as 1.5, halfway between the second and the third tab. It
   * glides to whole positions, and follows the finger in between.
   */
  show(position: number, { glides = Number.isInteger(position) } = {}) {
    this.bar.toggleAttribute('data-still', !glides);
    this.tabs.forEach((tab, tabIndex) => {
      tab.style.setProperty('--near', String(Math.max(1 - Math.abs(tabIndex - position), 0)));
    });

    const index = Math.max(Math.floor(position), 0);
    const from = this.tabBoxes[index] ?? this.tabBoxes.at(-1);
    const to = this.tabBoxes[index + 1] ?? from;
    const highlight = this.bar.querySelector<HTMLElement>('.tab-highlight');
    if (!highlight || !from || !to) return;
    highlight.style.translate = `${interpolate(from.left, to.left, position - index)}px`;
    highlight.style.width = `${interpolate(from.width, to.width, position - index)}px`;
  }
}
