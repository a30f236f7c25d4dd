import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { closeTimeOf, type TimeBar } from '../candles/TimeBar';
import type { CandleIndex, Millis, Value } from '../units';
import type { DerivedCandles, MarketChange } from './ChartType';

/** Brick, line or column that leads from one price to another. */
export interface PriceLine {
  readonly open: Value;
  readonly close: Value;
}

interface Measures {
  /** Height of a brick or box, or how far the price has to come back to change the direction. */
  readonly size: Value;
  /** Closing price of the first candle. */
  readonly start: Value;
}

/** Adds the lines for the next closing price, or extends the last line. */
export type AddPriceLines = (lines: PriceLine[], close: Value, measures: Measures) => void;

/** Number of candles whose average range determines the size of a brick. */
const RANGE_CANDLES = 14;

/**
 * Returns the average true range of the newest candles. A true range includes the closing price of
 * the previous candle.
 */
export function averageTrueRange({ close, high, length, low }: CandleSeries): Value {
  const first = Math.max(length - RANGE_CANDLES, 0);
  let sum = 0;
  for (let index = first; index < length; index++) {
    const previousClose = close[index - 1] ?? (close[index] as Value);
    sum +=
      Math.max(high[index] as Value, previousClose) - Math.min(low[index] as Value, previousClose);
  }
  return sum / Math.max(length - first, 1);
}

/**
 * Minimum size of a brick, as a fraction of the price. Without it, a quiet hour would lead to
 * hundreds of thousands of bricks.
 */
const MIN_SIZE_RATE = 0.0001;

/** Returns the size of a brick, as a multiple of the smallest price step. Never returns 0. */
function sizeFor(market: CandleSeries, precision: number): Value {
  const step = 10 ** -precision;
  const minSize = Number(market.newest?.close ?? 0) * MIN_SIZE_RATE;
  return Math.max(Math.round(Math.max(averageTrueRange(market), minSize) / step), 1) * step;
}

/** Start time of a line, and the volume traded while it was drawn. */
interface TimeAndVolume {
  readonly time: Millis;
  readonly volume: Value;
}

/** Lines before the newest candle was added. Needed because that candle can still change. */
interface Snapshot {
  readonly candleCount: number;
  readonly lineCount: number;
  readonly lastLine?: PriceLine | undefined;
  readonly lastTimeAndVolume?: TimeAndVolume | undefined;
}

const EMPTY_SNAPSHOT: Snapshot = { candleCount: 0, lineCount: 0 };

/**
 * Lines that follow the closing prices, independent of time: while the price doesn't move, none are
 * added.
 */
export class ClosingPriceLines implements DerivedCandles {
  readonly series = new CandleSeries();
  /**
   * Height of a brick or box (see `Measures`). Calculated from the first loaded candles, and again
   * with every change while there are at most `RANGE_CANDLES`. After that, it stays the same.
   */
  size: Value = 0;
  private hasSize = false;
  private readonly lines: PriceLine[] = [];
  private readonly timesAndVolumes: TimeAndVolume[] = [];
  private snapshot = EMPTY_SNAPSHOT;

  constructor(private readonly addLines: AddPriceLines) {}

  update(
    market: CandleSeries,
    from: CandleIndex,
    { isNewSeries, request }: MarketChange,
  ): CandleIndex {
    const isNewSize = this.updateSize(market, request.precision, isNewSeries);
    if (isNewSize || from < this.snapshot.candleCount) this.snapshot = EMPTY_SNAPSHOT;
    const { candleCount, lineCount, lastLine, lastTimeAndVolume } = this.snapshot;
    this.lines.length = lineCount;
    this.timesAndVolumes.length = lineCount;
    if (lastLine && lastTimeAndVolume) {
      this.lines[lineCount - 1] = lastLine;
      this.timesAndVolumes[lineCount - 1] = lastTimeAndVolume;
    }
    for (let index = candleCount; index < market.length; index++) {
      if (index === market.length - 1) this.takeSnapshot(index);
      this.addCandle(market, index, request.timeBar);
    }
    return this.updateSeries(market, Math.max(lineCount - 1, 0));
  }

  private updateSize(market: CandleSeries, precision: number, isNewSeries: boolean): boolean {
    if (this.hasSize && !isNewSeries) return false;
    const { size } = this;
    this.size = sizeFor(market, precision);
    this.hasSize = market.length > RANGE_CANDLES;
    return isNewSeries || size !== this.size;
  }

  private takeSnapshot(candleCount: number) {
    const { lines, timesAndVolumes } = this;
    this.snapshot = {
      candleCount,
      lineCount: lines.length,
      lastLine: lines.at(-1),
      lastTimeAndVolume: timesAndVolumes.at(-1),
    };
  }

  private addCandle(market: CandleSeries, index: CandleIndex, timeBar: TimeBar) {
    const [time, volume] = [market.time[index] as Millis, market.volume[index] as Value];
    const previousCount = this.lines.length;
    const start = market.close[0] as Value;
    this.addLines(this.lines, market.close[index] as Value, { size: this.size, start });
    const added = this.lines.length - previousCount;
    const last = this.timesAndVolumes.at(-1);
    if (added === 0 && last)
      this.timesAndVolumes[previousCount - 1] = { ...last, volume: last.volume + volume };
    // Lines that begin in the same candle share its duration and volume equally.
    const duration = closeTimeOf(time, timeBar) - time;
    for (let addedIndex = 0; addedIndex < added; addedIndex++)
      this.timesAndVolumes.push({
        time: time + Math.floor((addedIndex * duration) / added),
        volume: volume / added,
      });
  }

  private updateSeries(market: CandleSeries, from: CandleIndex): CandleIndex {
    const candles = this.lines
      .slice(from)
      .map((line, offset) => toCandle(line, this.timesAndVolumes[from + offset] as TimeAndVolume));
    // If the price hasn't moved enough for a line, show a flat line.
    const [price, time] = [market.close[0], market.time[0]];
    if (this.lines.length === 0 && market.length > 0 && price !== undefined && time !== undefined)
      candles.push(toCandle({ open: price, close: price }, { time, volume: 0 }));
    return this.series.replaceFrom(from, candles);
  }
}

function toCandle({ close, open }: PriceLine, { time, volume }: TimeAndVolume): CandleModel {
  const [from, to] = [toExactText(open), toExactText(close)];
  const [high, low] = close >= open ? [to, from] : [from, to];
  return { time, open: from, high, low, close: to, volume: toExactText(volume) };
}

/** Formats a number without floating-point errors, such as those in 0.30000000000000004. */
const toExactText = (value: number) => String(Number(value.toPrecision(12)));
