import { clamp, type Px, type Value } from '../units';

export interface ValueRange {
  readonly min: Value;
  readonly max: Value;
}

/** The part of the price axis that the user has chosen by hand. */
export interface PriceAxis {
  readonly centre: Value;
  /** When it was first taken in hand. */
  readonly span: Value;
  /** By how much it was stretched since. */
  readonly factor: number;
}

/** Where values stand from top to bottom. */
export class ValueScale {
  private readonly pixelsPerUnit: number;

  constructor(
    readonly range: ValueRange,
    readonly top: Px,
    readonly bottom: Px,
  ) {
    const span = range.max - range.min || 1;
    this.pixelsPerUnit = (bottom - top) / span || 1;
  }

  yOf(value: Value): Px {
    return this.bottom - (value - this.range.min) * this.pixelsPerUnit;
  }

  /** A value beyond the range stands at its end. */
  clampedYOf(value: Value): Px {
    return this.yOf(clamp(value, this.range.min, this.range.max));
  }

  valueAt(y: Px): Value {
    return this.range.max - (y - this.top) / this.pixelsPerUnit;
  }
}

export interface WideningRange {
  min: Value;
  max: Value;
}

export function widenByValue(range: WideningRange, value: Value) {
  range.min = Math.min(range.min, value);
  range.max = Math.max(range.max, value);
}

/** Takes in every value of a column; places without a value (NaN) change nothing. */
export function widenByColumn(
  range: WideningRange,
  column: Float64Array,
  first: number,
  end: number,
): void {
  let { min, max } = range;
  for (let index = first; index < end; index++) {
    const value = column[index] as number;
    if (value < min) min = value;
    if (value > max) max = value;
  }
  range.min = min;
  range.max = max;
}
