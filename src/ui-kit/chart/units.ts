/** Takes plain numbers, but not one that is known to have another unit. */
type Unit<Name extends string> = number & { readonly unit?: Name };

/** A length or a place in logical pixels, from the top left corner of the chart. */
export type Px = Unit<'px'>;
/** A price, a volume or whatever else an indicator shows along its axis. */
export type Value = Unit<'value'>;
/** Since 1970. */
export type Millis = Unit<'ms'>;
/** A place in the candles held, the oldest at 0. */
export type CandleIndex = Unit<'candle'>;

export interface Size {
  readonly width: Px;
  readonly height: Px;
}

export interface Point {
  readonly x: Px;
  readonly y: Px;
}

export interface Rect {
  readonly left: Px;
  readonly top: Px;
  readonly right: Px;
  readonly bottom: Px;
}

export const clamp = (value: number, least: number, most: number) =>
  Math.max(least, Math.min(most, value));

export const contains = (rect: Rect, { x, y }: Point) =>
  x >= rect.left && x < rect.right && y >= rect.top && y < rect.bottom;

export const grownBy = ({ bottom, left, right, top }: Rect, by: Px): Rect => ({
  left: left - by,
  right: right + by,
  top: top - by,
  bottom: bottom + by,
});

export const overlaps = (one: Rect, other: Rect) =>
  one.left < other.right &&
  one.right > other.left &&
  one.top < other.bottom &&
  one.bottom > other.top;

export const clampInto = (rect: Rect, { x, y }: Point): Point => ({
  x: clamp(x, rect.left, rect.right),
  y: clamp(y, rect.top, rect.bottom),
});
