import DecimalLight from 'decimal.js-light';

/**
 * Number type for all prices, amounts and balances. Sums and products of realistic amounts are
 * exact, and quotients have 80 digits. Results are truncated unless a rounding mode is given.
 * `toString()` never uses an exponent.
 */
export const Decimal = DecimalLight.clone({
  precision: 80,
  rounding: DecimalLight.ROUND_DOWN,
  toExpPos: 1001,
  toExpNeg: -1001,
});
export type Decimal = DecimalLight;

export type DecimalInput = Decimal | string | number | bigint | null | undefined;

/**
 * Rejects exponents with four or more digits: written out in full, such a number could fill the
 * device's memory.
 */
const DECIMAL_TEXT = /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d{1,3})?$/i;

/**
 * Parses a number from the exchange or from code, which always has a decimal point. Returns null if
 * it is invalid. For numbers that the user has typed, use `parseTypedDecimal`.
 */
export function tryParseDecimal(value: DecimalInput): Decimal | null {
  if (value === null || value === undefined) return null;
  if (typeof value === 'object') return value;
  const text = String(value);
  return DECIMAL_TEXT.test(text) ? new Decimal(text.replace(/^\+/, '')) : null;
}

export const toDecimalOrZero = (value: DecimalInput): Decimal =>
  tryParseDecimal(value) ?? new Decimal(0);

/**
 * `floor` rounds towards negative infinity, `ceil` towards positive infinity, and `round` rounds
 * halves away from zero.
 */
export type RoundingMode = 'floor' | 'ceil' | 'round' | 'truncate';

export const DECIMAL_ROUNDING = {
  floor: Decimal.ROUND_FLOOR,
  ceil: Decimal.ROUND_CEIL,
  round: Decimal.ROUND_HALF_UP,
  truncate: Decimal.ROUND_DOWN,
} as const satisfies Record<RoundingMode, number>;

/** Rounds to at most `scale` decimals. Doesn't add zeros. */
export const decimalSetScale = (
  value: Decimal,
  scale: number,
  mode: RoundingMode = 'truncate',
): Decimal => value.toDecimalPlaces(scale, DECIMAL_ROUNDING[mode]);

/** Returns 0 instead of dividing by zero, for example for an average without trades. */
export const divideDecimals = (dividend: Decimal, divisor: Decimal): Decimal =>
  divisor.isZero() ? new Decimal(0) : dividend.div(divisor);

export const minDecimal = (one: Decimal, other: Decimal) => (one.lte(other) ? one : other);
export const maxDecimal = (one: Decimal, other: Decimal) => (one.gte(other) ? one : other);

/** Compares amounts by value, however they are written. A missing amount equals 0. */
export const isSameAmount = (one: string | null, other: string | null): boolean =>
  toDecimalOrZero(one).eq(toDecimalOrZero(other));
