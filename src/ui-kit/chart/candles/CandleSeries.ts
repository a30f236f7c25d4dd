import type { CandleIndex, Millis } from '../units';
import type { CandleModel } from './CandleModel';

/** One number a candle. */
export type Column = Float64Array<ArrayBuffer>;

const PRICES = ['open', 'high', 'low', 'close', 'volume'] as const;
const FIRST_CAPACITY = 1024;

/** Another array of the same values with room for more. */
export function withCapacity(values: Float64Array, capacity: number): Column {
  const larger = new Float64Array(capacity).fill(Number.NaN);
  larger.set(values);
  return larger;
}

/**
 * The candles of one instrument and interval, the oldest first: as they arrived, for texts, and as
 * columns of plain numbers, for drawing and indicators.
 */
export class CandleSeries {
  readonly models: CandleModel[] = [];
  time = new Float64Array(FIRST_CAPACITY);
  open = new Float64Array(FIRST_CAPACITY);
  high = new Float64Array(FIRST_CAPACITY);
  low = new Float64Array(FIRST_CAPACITY);
  close = new Float64Array(FIRST_CAPACITY);
  volume = new Float64Array(FIRST_CAPACITY);

  get length(): number {
    return this.models.length;
  }

  /** How many values a column has room for. */
  get capacity(): number {
    return this.time.length;
  }

  get newest(): CandleModel | undefined {
    return this.models.at(-1);
  }

  clear(): void {
    this.models.length = 0;
  }

  /**
   * Takes in a page of history or what was pushed, in either order; of two candles that opened at
   * the same time the new one counts. Answers from which candle on something changed.
   */
  merge(candles: readonly CandleModel[]): CandleIndex | null {
    const added = inOrder(candles);
    const from = added[0]?.time;
    const to = added.at(-1)?.time;
    if (from === undefined || to === undefined) return null;
    const isOlderPage = to < (this.newest?.time ?? Number.NEGATIVE_INFINITY);
    if (!isOlderPage) return this.replaceFrom(this.firstAtOrAfter(from), added);
    if ((this.models[0]?.time ?? 0) < from) return null;
    return this.replaceFrom(0, [...added, ...this.models.slice(this.firstAtOrAfter(to + 1))]);
  }

  /** The first candle that opened at this time or later; the length when none did. */
  firstAtOrAfter(time: Millis): CandleIndex {
    let from = 0;
    let to = this.length;
    if (to > 0 && (this.time[to - 1] ?? 0) < time) return to;
    while (from < to) {
      const middle = (from + to) >> 1;
      if ((this.time[middle] ?? 0) < time) from = middle + 1;
      else to = middle;
    }
    return from;
  }

  /** All from there on, as they come. */
  replaceFrom(from: CandleIndex, candles: readonly CandleModel[]): CandleIndex {
    this.models.length = from;
    this.makeRoomFor(from + candles.length);
    for (const candle of candles) this.append(candle);
    return from;
  }

  private append(candle: CandleModel) {
    const index = this.models.push(candle) - 1;
    this.time[index] = candle.time;
    for (const price of PRICES) this[price][index] = Number(candle[price]);
  }

  private makeRoomFor(count: number) {
    if (count <= this.capacity) return;
    const capacity = Math.max(count, this.capacity * 2);
    for (const column of ['time', ...PRICES] as const)
      this[column] = withCapacity(this[column], capacity);
  }
}

/** The oldest first, each time once. */
function inOrder(candles: readonly CandleModel[]): readonly CandleModel[] {
  if (candles.length < 2) return candles;
  const byTime = new Map(candles.toReversed().map((candle) => [candle.time, candle]));
  return [...byTime.values()].sort((a, b) => a.time - b.time);
}
