import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { closeTimeOf, type TimeBar } from '../candles/TimeBar';
import type { CandleIndex, Millis, Value } from '../units';
import type { Change, DerivedCandles } from './ChartType';

/** Brick, line or column that leads from one price to another. */
export interface Line {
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
export type AddPriceLines = (lines: Line[], close: Value, measures: Measures) => void;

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
    const before = close[index - 1] ?? (close[index] as Value);
    sum += Math.max(high[index] as Value, before) - Math.min(low[index] as Value, before);
  }
  return sum / Math.max(length - first, 1);
}

/**
 * Minimum size of a brick, as a fraction of the price. Without it, a quiet hour would lead to
 * hundreds of thousands of bricks.
 */
const LEAST_SIZE = 0.0001;

/** Returns the size of a brick, as a multiple of the smallest price step. Never returns 0. */
function sizeFor(market: CandleSeries, precision: number): Value {
  const step = 10 ** -precision;
  const least = Number(market.newest?.close ?? 0) * LEAST_SIZE;
  return Math.max(Math.round(Math.max(averageTrueRange(market), least) / step), 1) * step;
}

/** Start time of a line, and the volume traded while it was drawn. */
interface Trade {
  readonly time: Millis;
  readonly volume: Value;
}

/** Lines before the newest candle was added. Needed because that candle can still change. */
interface Settled {
  readonly candles: number;
  readonly lines: number;
  readonly line?: Line | undefined;
  readonly trade?: Trade | undefined;
}

const NOTHING: Settled = { candles: 0, lines: 0 };

/**
 * Lines that follow the closing prices, independent of time: while the price doesn't move, none are
 * added.
 */
export class ClosingPriceLines implements DerivedCandles {
  readonly series = new CandleSeries();
  /**
   * Set when the first candles are loaded, and again as long as there are at most `RANGE_CANDLES`.
   * After that, neither older nor newer ones change it.
   */
  size: Value = 0;
  private hasSize = false;
  private readonly lines: Line[] = [];
  private readonly trades: Trade[] = [];
  private settled = NOTHING;

  constructor(private readonly follow: AddPriceLines) {}

  update(market: CandleSeries, from: CandleIndex, { isAnother, request }: Change): CandleIndex {
    const isNewSize = this.measure(market, request.precision, isAnother);
    if (isNewSize || from < this.settled.candles) this.settled = NOTHING;
    const { candles, lines, line, trade } = this.settled;
    this.lines.length = lines;
    this.trades.length = lines;
    if (line && trade) {
      this.lines[lines - 1] = line;
      this.trades[lines - 1] = trade;
    }
    for (let index = candles; index < market.length; index++) {
      if (index === market.length - 1) this.settle(index);
      this.take(market, index, request.timeBar);
    }
    return this.write(market, Math.max(lines - 1, 0));
  }

  private measure(market: CandleSeries, precision: number, isAnother: boolean): boolean {
    if (this.hasSize && !isAnother) return false;
    const { size } = this;
    this.size = sizeFor(market, precision);
    this.hasSize = market.length > RANGE_CANDLES;
    return isAnother || size !== this.size;
  }

  private settle(candles: number) {
    const { lines, trades } = this;
    this.settled = { candles, lines: lines.length, line: lines.at(-1), trade: trades.at(-1) };
  }

  private take(market: CandleSeries, index: CandleIndex, timeBar: TimeBar) {
    const [time, volume] = [market.time[index] as Millis, market.volume[index] as Value];
    const known = this.lines.length;
    const start = market.close[0] as Value;
    this.follow(this.lines, market.close[index] as Value, { size: this.size, start });
    const added = this.lines.length - known;
    const last = this.trades.at(-1);
    if (added === 0 && last) this.trades[known - 1] = { ...last, volume: last.volume + volume };
    // Lines that begin in the same candle share its duration and volume equally.
    const length = closeTimeOf(time, timeBar) - time;
    for (let at = 0; at < added; at++)
      this.trades.push({ time: time + Math.floor((at * length) / added), volume: volume / added });
  }

  private write(market: CandleSeries, from: CandleIndex): CandleIndex {
    const candles = this.lines
      .slice(from)
      .map((line, at) => toCandle(line, this.trades[from + at] as Trade));
    // If the price hasn't moved enough for a line, show a flat line.
    const [price, time] = [market.close[0], market.time[0]];
    if (this.lines.length === 0 && market.length > 0 && price !== undefined && time !== undefined)
      candles.push(toCandle({ open: price, close: price }, { time, volume: 0 }));
    return this.series.replaceFrom(from, candles);
  }
}

function toCandle({ close, open }: Line, { time, volume }: Trade): CandleModel {
  const [from, to] = [exact(open), exact(close)];
  const [high, low] = close >= open ? [to, from] : [from, to];
  return { time, open: from, high, low, close: to, volume: exact(volume) };
}

/** Formats a number without floating-point errors, such as those in 0.30000000000000004. */
const exact = (value: number) => String(Number(value.toPrecision(12)));
