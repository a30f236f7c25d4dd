import type { CandleIndex, Millis } from '../units';
import type { CandleModel } from './CandleModel';

/** One number per candle. */
export type Column = Float64Array<ArrayBuffer>;

const FIELDS = ['open', 'high', 'low', 'close', 'volume'] as const;
const INITIAL_CAPACITY = 1024;

/** Returns a copy with room for `capacity` values. The unused ones are NaN. */
export function withCapacity(values: Float64Array, capacity: number): Column {
  const larger = new Float64Array(capacity).fill(Number.NaN);
  larger.set(values);
  return larger;
}

/**
 * Candles of one symbol and interval, the oldest first. Stored both as received, for texts, and as
 * columns of numbers, for painting and indicators.
 */
export class CandleSeries {
  readonly models: CandleModel[] = [];
  time = new Float64Array(INITIAL_CAPACITY);
  open = new Float64Array(INITIAL_CAPACITY);
  high = new Float64Array(INITIAL_CAPACITY);
  low = new Float64Array(INITIAL_CAPACITY);
  close = new Float64Array(INITIAL_CAPACITY);
  volume = new Float64Array(INITIAL_CAPACITY);

  get length(): number {
    return this.models.length;
  }

  /** Number of values that a column has room for. */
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
   * Merges a page of history or live candles, in any order. A new candle replaces the old candle
   * with the same open time. Returns the index of the first candle that has changed, or null if
   * nothing has.
   */
  merge(candles: readonly CandleModel[]): CandleIndex | null {
    const sorted = sortByTime(candles);
    const from = sorted[0]?.time;
    const to = sorted.at(-1)?.time;
    if (from === undefined || to === undefined) return null;
    const isOlderPage = to < (this.newest?.time ?? Number.NEGATIVE_INFINITY);
    if (!isOlderPage) return this.replaceFrom(this.firstAtOrAfter(from), sorted);
    // Ignore a page between the oldest and the newest loaded candle. Normally it is already
    // loaded.
    if ((this.models[0]?.time ?? 0) < from) return null;
    return this.replaceFrom(0, [...sorted, ...this.models.slice(this.firstAtOrAfter(to + 1))]);
  }

  /**
   * Returns the index of the first candle that opened at this time or later, or `length` if there
   * is none.
   */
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

  /** Replaces all candles from this index on. The new ones must be in order. */
  replaceFrom(from: CandleIndex, candles: readonly CandleModel[]): CandleIndex {
    this.models.length = from;
    this.makeRoomFor(from + candles.length);
    for (const candle of candles) this.append(candle);
    return from;
  }

  private append(candle: CandleModel) {
    const index = this.models.push(candle) - 1;
    this.time[index] = candle.time;
    for (const field of FIELDS) this[field][index] = Number(candle[field]);
  }

  private makeRoomFor(count: number) {
    if (count <= this.capacity) return;
    const capacity = Math.max(count, this.capacity * 2);
    for (const column of ['time', ...FIELDS] as const)
      this[column] = withCapacity(this[column], capacity);
  }
}

/** Returns the candles sorted by open time. If several have the same time, keeps only the first. */
function sortByTime(candles: readonly CandleModel[]): readonly CandleModel[] {
  if (candles.length < 2) return candles;
  const byTime = new Map(candles.toReversed().map((candle) => [candle.time, candle]));
  return [...byTime.values()].sort((a, b) => a.time - b.time);
}
