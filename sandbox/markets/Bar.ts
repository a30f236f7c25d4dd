/** Prices and trades of a period. `volume` is in the traded coin, `turnover` in the quote coin. */
export interface Bar {
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
  turnover: number;
}

/** `later` must start where `earlier` ends. */
export const joinBars = (earlier: Bar, later: Bar): Bar => ({
  open: earlier.open,
  high: Math.max(earlier.high, later.high),
  low: Math.min(earlier.low, later.low),
  close: later.close,
  volume: earlier.volume + later.volume,
  turnover: earlier.turnover + later.turnover,
});

const NUMBERS_PER_BAR = 6;

/**
 * Consecutive bars, stored as plain numbers. As objects, the minutes of all symbols would keep the
 * garbage collector busy.
 */
export class BarRow {
  private readonly numbers: number[] = [];

  at(index: number): Bar {
    const { numbers } = this;
    const first = index * NUMBERS_PER_BAR;
    return {
      open: numbers[first] as number,
      high: numbers[first + 1] as number,
      low: numbers[first + 2] as number,
      close: numbers[first + 3] as number,
      volume: numbers[first + 4] as number,
      turnover: numbers[first + 5] as number,
    };
  }

  add({ open, high, low, close, volume, turnover }: Bar) {
    this.numbers.push(open, high, low, close, volume, turnover);
  }
}
