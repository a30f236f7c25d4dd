/** Accepts plain numbers, but no numbers that have another unit. */
type Unit<Name extends string> = number & { readonly unit?: Name };

/** Length or position in CSS pixels, measured from the top left corner of the chart. */
export type Px = Unit<'px'>;
/** Price, volume or any other value on the axis of a pane. */
export type Value = Unit<'value'>;
/** Time in milliseconds since 1970, or a duration. */
export type Millis = Unit<'ms'>;
/** Index in the loaded candles. The oldest candle has index 0. */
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

export const clamp = (value: number, min: number, max: number) =>
  Math.max(min, Math.min(max, value));

export const containsPoint = (rect: Rect, { x, y }: Point) =>
  x >= rect.left && x < rect.right && y >= rect.top && y < rect.bottom;

export const expandRect = ({ bottom, left, right, top }: Rect, by: Px): Rect => ({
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

export const clampToRect = (rect: Rect, { x, y }: Point): Point => ({
  x: clamp(x, rect.left, rect.right),
  y: clamp(y, rect.top, rect.bottom),
});
