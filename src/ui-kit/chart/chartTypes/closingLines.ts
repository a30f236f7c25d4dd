import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { closeTimeOf, type TimeBar } from '../candles/TimeBar';
import type { CandleIndex, Millis, Value } from '../units';
import type { Change, Derivation } from './ChartType';

/** A brick, a line or a column: from one price to another. */
export interface Line {
  readonly open: Value;
  readonly close: Value;
}

interface Measures {
  /** Of a brick or a box, or how far the price has to turn. */
  readonly size: Value;
  /** The first price of all. */
  readonly start: Value;
}

/** Adds the lines that a closing price makes, or makes the last one longer. */
export type FollowPrice = (lines: Line[], close: Value, measures: Measures) => void;

/** How many candles the size of a brick is taken from. */
const RANGE_CANDLES = 14;

/** The average true range of the newest candles: by the close before them too. */
export function averageTrueRange({ close, high, length, low }: CandleSeries): Value {
  const first = Math.max(length - RANGE_CANDLES, 0);
  let sum = 0;
  for (let index = first; index < length; index++) {
    const before = close[index - 1] ?? (close[index] as Value);
    sum += Math.max(high[index] as Value, before) - Math.min(low[index] as Value, before);
  }
  return sum / Math.max(length - first, 1);
}

/** Of the price: after a quiet hour smaller bricks would come by the hundred thousand. */
const LEAST_SIZE = 0.0001;

/** In whole steps of the price, and never nothing. */
function sizeFor(market: CandleSeries, precision: number): Value {
  const step = 10 ** -precision;
  const least = Number(market.newest?.close ?? 0) * LEAST_SIZE;
  return Math.max(Math.round(Math.max(averageTrueRange(market), least) / step), 1) * step;
}

/** When a line began, and what was traded while it was drawn. */
interface Trade {
  readonly time: Millis;
  readonly volume: Value;
}

/** What was there before the newest candle, which may still change. */
interface Settled {
  readonly candles: number;
  readonly lines: number;
  readonly line?: Line | undefined;
  readonly trade?: Trade | undefined;
}

const NOTHING: Settled = { candles: 0, lines: 0 };

/** Lines that follow the closing prices and know no time: a quiet hour adds none. */
export class ClosingLines implements Derivation {
  readonly series = new CandleSeries();
  /** From when the chart opens: neither older candles nor new ones change it. */
  size: Value = 0;
  private hasSize = false;
  private readonly lines: Line[] = [];
  private readonly trades: Trade[] = [];
  private settled = NOTHING;

  constructor(private readonly follow: FollowPrice) {}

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
    // Those of one candle share its time and what was traded in it.
    const length = closeTimeOf(time, timeBar) - time;
    for (let at = 0; at < added; at++)
      this.trades.push({ time: time + Math.floor((at * length) / added), volume: volume / added });
  }

  private write(market: CandleSeries, from: CandleIndex): CandleIndex {
    const candles = this.lines
      .slice(from)
      .map((line, at) => toCandle(line, this.trades[from + at] as Trade));
    // Where the price hasn't moved enough, it stands alone.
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

/** Without the digits that counting in steps leaves behind. */
const exact = (value: number) => String(Number(value.toPrecision(12)));
