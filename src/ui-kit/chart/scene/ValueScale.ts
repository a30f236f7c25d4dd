import { clamp, type Px, type Value } from '../units';

export interface ValueRange {
  readonly min: Value;
  readonly max: Value;
}

/** Price range that the user has set. */
export interface ManualPriceRange {
  readonly centre: Value;
  /** Size of the range when the user first changed it. */
  readonly span: Value;
  /** How much the range has been stretched since. */
  readonly factor: number;
}

/** Vertical positions of values. */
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

  /** Returns the position of a value. Values outside the range are at its end. */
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

/** Widens the range to include all values of a column. Ignores NaN. */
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
