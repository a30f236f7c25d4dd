/** What a price did over a stretch of time. Volume counts the coin, turnover the quote coin. */
export interface Bar {
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
  turnover: number;
}

/** The later bar continues the earlier one. */
export const joinBars = (earlier: Bar, later: Bar): Bar => ({
  open: earlier.open,
  high: Math.max(earlier.high, later.high),
  low: Math.min(earlier.low, later.low),
  close: later.close,
  volume: earlier.volume + later.volume,
  turnover: earlier.turnover + later.turnover,
});

const NUMBERS = 6;

/**
 * Consecutive bars, kept as bare numbers: a minute of every symbol as objects would keep the garbage
 * collector busier than everything else here.
 */
export class BarRow {
  private readonly numbers: number[] = [];

  at(index: number): Bar {
    const { numbers } = this;
    const first = index * NUMBERS;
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
