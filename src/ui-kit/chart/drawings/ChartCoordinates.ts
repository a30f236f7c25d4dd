import { priceText } from '../paint/paintValueAxes';
import type { Scene } from '../scene/Scene';
import type { CandleIndex, Millis, Point, Px, Rect, Value } from '../units';
import type { DrawingPoint, PanePosition } from './types';

/** Point of a drawing, with its position on the screen. */
export interface Spot extends DrawingPoint, Point {
  /** Has a fraction if the point is between two candles. */
  readonly index: CandleIndex;
}

/**
 * Number of future candles up to which the different lengths of months are taken into account.
 * Further ahead the error isn't noticeable, and counting the months would be slow.
 */
const MAX_EXACT_MONTHS = 120;

const PRICE_NAMES = ['open', 'high', 'low', 'close'] as const;

/** Converts times and prices to positions on the screen, and back. */
export class ChartCoordinates {
  constructor(readonly scene: Scene) {}

  /** Area of the candle pane. */
  get rect(): Rect {
    return this.scene.main.rect;
  }

  /**
   * Returns the screen position of a point: in the middle of a candle, or also between two candles
   * if `snapsToCandle` is false, as in freehand drawings.
   */
  spotOf({ price, time }: DrawingPoint, { snapsToCandle = true } = {}): Spot {
    const index = snapsToCandle ? this.indexOf(time) : this.fractionalIndexOf(time);
    return { time, price, index, x: this.xOf(index), y: this.yOf(price) };
  }

  xOf(index: CandleIndex): Px {
    return this.scene.time.xOf(index);
  }

  yOf(price: Value): Px {
    return this.scene.main.scale.yOf(price);
  }

  /**
   * Open time of the market's newest candle. Future times are counted from here, not from the last
   * brick, which may have begun long before.
   */
  private get newest(): Millis {
    return this.scene.market.newest?.time ?? 0;
  }

  /**
   * Returns the index of the candle at this time. Times outside the loaded candles are counted in
   * intervals, so the index is negative before the first candle.
   */
  indexOf(time: Millis): CandleIndex {
    const { candles, request } = this.scene;
    const { milliseconds, next } = request.timeBar;
    const { newest } = this;
    const last = candles.length - 1;
    const oldest = candles.time[0] ?? 0;
    if (time < oldest) return Math.floor((time - oldest) / milliseconds);
    if (time < newest) return candles.firstAtOrAfter(time + 1) - 1;
    const ahead = Math.floor((time - newest) / milliseconds);
    if (!next || ahead > MAX_EXACT_MONTHS) return last + ahead;
    let index = last;
    for (let end = next(newest); end <= time; end = next(end)) index++;
    return index;
  }

  /** Returns the open time of a candle, also outside the loaded ones. */
  timeAt(index: CandleIndex): Millis {
    const { candles, request } = this.scene;
    const { milliseconds, next } = request.timeBar;
    if (index < 0) return (candles.time[0] ?? 0) + index * milliseconds;
    if (index < candles.length) return candles.time[index] ?? 0;
    const ahead = index - candles.length + 1;
    if (!next || ahead > MAX_EXACT_MONTHS) return this.newest + ahead * milliseconds;
    let time = this.newest;
    for (let step = 0; step < ahead; step++) time = next(time);
    return time;
  }

  private fractionalIndexOf(time: Millis): CandleIndex {
    const index = this.indexOf(time);
    const start = this.timeAt(index);
    return index + (time - start) / (this.timeAt(index + 1) - start || 1);
  }

  /**
   * Returns the time and the price at a screen position. If `snapsToCandle` is false, neither is
   * rounded.
   */
  pointAt({ x, y }: Point, { snapsToCandle = true } = {}): DrawingPoint {
    const fractionalIndex = (x - this.xOf(0)) / this.scene.time.slot;
    const index = snapsToCandle ? Math.round(fractionalIndex) : Math.floor(fractionalIndex);
    const start = this.timeAt(index);
    const offsetInCandle = snapsToCandle
      ? 0
      : (fractionalIndex - index) * (this.timeAt(index + 1) - start);
    const price = this.priceAt(y);
    return {
      time: Math.round(start + offsetInCandle),
      price: snapsToCandle ? this.roundPrice(price) : price,
    };
  }

  priceAt(y: Px): Value {
    return this.scene.main.scale.valueAt(y);
  }

  /** Rounds to the number of decimals that prices have. Too coarse for freehand drawings. */
  roundPrice(price: Value): Value {
    return Number(price.toFixed(this.scene.request.precision));
  }

  panePositionAt({ x, y }: Point): PanePosition {
    const { bottom, left, right, top } = this.rect;
    return { x: (x - left) / (right - left), y: (y - top) / (bottom - top) };
  }

  pointAtPanePosition({ x, y }: PanePosition): Point {
    const { bottom, left, right, top } = this.rect;
    return { x: left + x * (right - left), y: top + y * (bottom - top) };
  }

  /**
   * Returns the point with the nearest of the candle's prices (open, high, low, close), unless all
   * are further away than `reach`.
   */
  snappedPointAt(point: Point, reach: Px): DrawingPoint {
    const unsnapped = this.pointAt(point);
    const index = this.indexOf(unsnapped.time);
    const near = PRICE_NAMES.map((name) => this.scene.candles[name][index] ?? Number.NaN)
      .map((price) => ({ price, distance: Math.abs(this.yOf(price) - point.y) }))
      .filter(({ distance }) => distance <= reach)
      .sort((a, b) => a.distance - b.distance);
    const isLoaded = index >= 0 && index < this.scene.candles.length;
    return { time: unsnapped.time, price: (isLoaded && near[0]?.price) || unsnapped.price };
  }

  /**
   * Formats a price as on the price axis. Cached, because the same prices are painted in every
   * frame.
   */
  priceText(price: Value): string {
    const { precision } = this.scene.request;
    const key = `${precision}:${price}`;
    const cached = priceTexts.get(key);
    if (cached !== undefined) return cached;
    if (priceTexts.size >= MAX_CACHED_TEXTS) priceTexts.clear();
    const text = priceText(price, this.scene);
    priceTexts.set(key, text);
    return text;
  }
}

const MAX_CACHED_TEXTS = 2000;
const priceTexts = new Map<string, string>();
