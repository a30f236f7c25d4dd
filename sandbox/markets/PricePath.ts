import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { type Bar, BarRow, joinBars } from './Bar';
import { type Random, randomFrom, randomNormal, seedOf } from './random';
import { splitBar } from './splitBar';

/** Time between two prices. A minute must be a multiple of it. */
export const STEP_MS = 250;

const FIRST_DAY = Date.UTC(2023, 0, 1) / DAY;

export interface PriceModel {
  /** Usual price in the quote coin. The actual price moves around it. */
  typicalPrice: number;
  /** Usual price change per day: 0.03 is 3 %. */
  swing: number;
  /** Usual turnover per day, in the quote coin. */
  turnover: number;
}

/** Price change caused by a scenario. It happens gradually: `factor` is reached at `until`. */
export interface PriceChange {
  readonly from: number;
  readonly until: number;
  factor: number;
}

/**
 * Price of a coin, calculated only from the time and the seed. A random walk around the usual price
 * gives the closing price of each day; hours, minutes and steps are derived from the days on
 * request. So coins that nobody watches cost no processor time, and candles of all intervals agree
 * with each other and with the current price.
 */
export class PricePath {
  private readonly changes: PriceChange[] = [];
  private readonly dailyCloses: number[];
  private readonly closeRandom: Random;
  private readonly hours = cacheLatest((day) => this.split(this.day(day), 24, 'day', day));
  private readonly minutes = cacheLatest((hour) => this.split(this.hour(hour), 60, 'hour', hour));
  /** Each bar covers the minute from its start to the end of that step. */
  private readonly steps = cacheLatest((minute) => {
    const count = MINUTE / STEP_MS;
    const pieces = splitBar(this.minute(minute), count, this.random('minute', minute), 0);
    const steps = new BarRow();
    let total = pieces.at(0);
    steps.add(total);
    for (let step = 1; step < count; step++) {
      total = joinBars(total, pieces.at(step));
      steps.add(total);
    }
    return steps;
  });

  /**
   * `timeShift` is in milliseconds, and must be whole minutes: at `time`, the path returns the
   * price of `time + timeShift`. `closes` replaces the closing prices of the days; only the prices
   * within a day stay random.
   */
  constructor(
    private readonly seed: number,
    private readonly model: PriceModel,
    private readonly timeShift: number,
    private readonly closes: ((day: number) => number) | null = null,
  ) {
    this.closeRandom = randomFrom(seed);
    this.dailyCloses = [
      model.typicalPrice * Math.exp(model.swing * 4 * randomNormal(this.closeRandom)),
    ];
  }

  priceAt = (time: number) => this.minuteUntil(time).close;

  /** Returns the bar from the start of the minute up to `time`. */
  minuteUntil(time: number): Bar {
    const steps = this.steps(Math.floor((time + this.timeShift) / MINUTE));
    const bar = steps.at(Math.floor((time % MINUTE) / STEP_MS));
    return this.withChanges(bar, time - (time % MINUTE), time);
  }

  addChange(change: PriceChange) {
    this.changes.push(change);
  }

  /** Returns the bar of a period. `from` must be the start of a minute, `to` can be any time. */
  between(from: number, to: number): Bar {
    let time = from;
    let total: Bar | null = null;
    while (time < to) {
      const [length, piece] = this.longestBar(time, to);
      total = total ? joinBars(total, piece) : piece;
      time += length;
    }
    return total ?? this.minuteUntil(from);
  }

  private longestBar(time: number, to: number): [number, Bar] {
    const at = time + this.timeShift;
    const isWhole = (length: number) =>
      at % length === 0 &&
      time + length <= to &&
      !this.changes.some(({ from, until }) => from < time + length && until >= time);
    const whole = (length: number, bar: Bar): [number, Bar] => [
      length,
      this.withChanges(bar, time, time + length),
    ];
    if (isWhole(DAY)) return whole(DAY, this.day(at / DAY));
    if (isWhole(HOUR)) return whole(HOUR, this.hour(at / HOUR));
    if (time + MINUTE <= to) return whole(MINUTE, this.minute(at / MINUTE));
    return [MINUTE, this.minuteUntil(to)];
  }

  private withChanges(bar: Bar, start: number, end: number): Bar {
    if (this.changes.length === 0) return bar;
    const [first, last] = [this.factorAt(start), this.factorAt(end)];
    return {
      ...bar,
      open: bar.open * first,
      close: bar.close * last,
      high: bar.high * Math.max(first, last),
      low: bar.low * Math.min(first, last),
      turnover: bar.turnover * last,
    };
  }

  private factorAt = (time: number) =>
    this.changes.reduce((product, { from, until, factor }) => {
      const part = time >= until ? 1 : Math.max(0, (time - from) / (until - from));
      return product * factor ** part;
    }, 1);

  private day(day: number): Bar {
    const { swing, turnover } = this.model;
    const random = this.random('reach', day);
    const open = this.closeOf(day - 1);
    const close = this.closeOf(day);
    const high = Math.max(open, close) * (1 + swing * random());
    const low = Math.min(open, close) * (1 - swing * random());
    const dayTurnover = turnover * Math.exp(0.3 * randomNormal(random));
    return {
      open,
      high,
      low,
      close,
      volume: (dayTurnover * 2) / (open + close),
      turnover: dayTurnover,
    };
  }

  /** Returns the closing price of a day. `day` is the number of days since 1970-01-01 (UTC). */
  closeOf(day: number): number {
    if (this.closes) return this.closes(day);
    const index = Math.max(0, day - FIRST_DAY);
    const { typicalPrice, swing } = this.model;
    for (let at = this.dailyCloses.length; at <= index; at++) {
      const before = this.dailyCloses[at - 1] as number;
      const pullToTypicalPrice = 0.01 * Math.log(typicalPrice / before);
      this.dailyCloses.push(
        before * Math.exp(pullToTypicalPrice + swing * randomNormal(this.closeRandom)),
      );
    }
    return this.dailyCloses[index] as number;
  }

  private hour = (hour: number) => this.hours(Math.floor(hour / 24)).at(hour % 24);
  private minute = (minute: number) => this.minutes(Math.floor(minute / 60)).at(minute % 60);

  private split = (bar: Bar, parts: number, kind: string, at: number) =>
    splitBar(bar, parts, this.random(kind, at), 0.25);

  private random = (kind: string, at: number) => randomFrom(seedOf(this.seed, kind, at));
}

/** Caches the last four results. That is enough, as callers move forward in time. */
function cacheLatest(create: (at: number) => BarRow) {
  const cached = new Map<number, BarRow>();
  return (at: number): BarRow => {
    let row = cached.get(at);
    if (!row) {
      row = create(at);
      cached.set(at, row);
      if (cached.size > 4) cached.delete(cached.keys().next().value as number);
    }
    return row;
  };
}
