interface Place {
  readonly left: number;
  readonly width: number;
}

/** The underline is a short bar below the middle of the label; every other highlight covers its tab. */
const UNDERLINE_WIDTH = 20;

const between = (from: number, to: number, part: number) => from + (to - from) * part;

/**
 * Moves the highlight of a tab bar and blends its labels without drawing it anew. Where the tabs are
 * is measured when it changes, not at a tap.
 */
export class TabMarks {
  private places: readonly Place[] = [];

  constructor(private readonly bar: HTMLElement) {}

  private get tabs(): HTMLElement[] {
    return [...this.bar.querySelectorAll<HTMLElement>('[role=tab]')];
  }

  /**
   * Another language, text size or number behind a label moves every tab after it. Where people read
   * from the right, so does another width of the bar.
   */
  watch(onChange: () => void): () => void {
    const sizes = new ResizeObserver(() => {
      this.measure();
      onChange();
    });
    for (const part of [this.bar, ...this.tabs]) sizes.observe(part);
    return () => sizes.disconnect();
  }

  private measure() {
    const isUnderline = this.bar.dataset.kind === 'underline';
    this.places = this.tabs.map(({ offsetLeft: left, offsetWidth: width }) =>
      isUnderline
        ? { left: left + (width - UNDERLINE_WIDTH) / 2, width: UNDERLINE_WIDTH }
        : { left, width },
    );
  }

  /** At a whole position the highlight glides there, in between it stays under the finger. */
  show(position: number, glides = Number.isInteger(position)) {
    this.bar.toggleAttribute('data-still', !glides);
    this.tabs.forEach((tab, place) => {
      tab.style.setProperty('--near', String(Math.max(1 - Math.abs(place - position), 0)));
    });

    const index = Math.max(Math.floor(position), 0);
    const from = this.places[index] ?? this.places.at(-1);
    const to = this.places[index + 1] ?? from;
    const highlight = this.bar.querySelector<HTMLElement>('.tab-highlight');
    if (!highlight || !from || !to) return;
    highlight.style.translate = `${between(from.left, to.left, position - index)}px`;
    highlight.style.width = `${between(from.width, to.width, position - index)}px`;
  }
}
