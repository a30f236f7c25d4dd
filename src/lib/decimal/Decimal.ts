import DecimalLight from 'decimal.js-light';

/**
 * The one number type for prices, amounts and balances. Sums and products of real amounts are
 * exact; a quotient keeps 80 digits. Digits are cut off unless a rounding is named, and the text
 * form never has an exponent.
 */
export const Decimal = DecimalLight.clone({
  precision: 80,
  rounding: DecimalLight.ROUND_DOWN,
  toExpPos: 1001,
  toExpNeg: -1001,
});
export type Decimal = DecimalLight;

export type DecimalInput = Decimal | string | number | bigint | null | undefined;

/** No amount has an exponent of four digits: written out, it would fill the device's memory. */
const DECIMAL_TEXT = /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d{1,3})?$/i;

/**
 * Reads what the server, a record or the code itself holds, always with a point before the
 * fraction. What a person typed is read with `parseTypedDecimal`.
 */
export function tryParseDecimal(value: DecimalInput): Decimal | null {
  if (value === null || value === undefined) return null;
  if (typeof value === 'object') return value;
  const text = String(value);
  return DECIMAL_TEXT.test(text) ? new Decimal(text.replace(/^\+/, '')) : null;
}

export const toDecimalOrZero = (value: DecimalInput): Decimal =>
  tryParseDecimal(value) ?? new Decimal(0);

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

/** An average without trades or a rate without a price is 0, not an error. */
export const divideDecimals = (dividend: Decimal, divisor: Decimal): Decimal =>
  divisor.isZero() ? new Decimal(0) : dividend.div(divisor);

export const minDecimal = (one: Decimal, other: Decimal) => (one.lte(other) ? one : other);
export const maxDecimal = (one: Decimal, other: Decimal) => (one.gte(other) ? one : other);

/** For amounts as texts, however they are written: none is like 0. */
export const isSameAmount = (one: string | null, other: string | null): boolean =>
  toDecimalOrZero(one).eq(toDecimalOrZero(other));
