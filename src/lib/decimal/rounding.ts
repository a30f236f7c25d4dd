import { Decimal } from './Decimal';

/** `floor` and `ceil` go down and up the number line, `round` takes a half away from zero. */
export type RoundingMode = 'floor' | 'ceil' | 'round' | 'truncate';

export const DECIMAL_ROUNDING = {
  floor: Decimal.ROUND_FLOOR,
  ceil: Decimal.ROUND_CEIL,
  round: Decimal.ROUND_HALF_UP,
  truncate: Decimal.ROUND_DOWN,
} as const satisfies Record<RoundingMode, number>;

/** At most `scale` decimals; a value with fewer stays as it is. */
export const decimalSetScale = (
  value: Decimal,
  scale: number,
  mode: RoundingMode = 'truncate',
): Decimal => value.toDecimalPlaces(scale, DECIMAL_ROUNDING[mode]);
