import {
  type Decimal,
  type DecimalInput,
  type RoundingMode,
  toDecimalOrZero,
  tryParseDecimal,
} from '../decimal';
import { formatDecimal } from './formatDecimal';
import { groupDigits } from './numberSymbols';
import { toFixedDecimals, withoutSignOfZero } from './toFixedDecimals';

interface GroupedFormat {
  /** Ignores the sign: -1.239 with `floor` and two decimals becomes -1.23. */
  readonly rounding?: RoundingMode;
  readonly plusSign?: boolean;
}

function groupedText(
  value: Decimal,
  minDecimals: number,
  maxDecimals: number,
  { rounding = 'round', plusSign = false }: GroupedFormat,
): string {
  const size = value.abs();
  const decimals = Math.min(maxDecimals, size.decimalPlaces());
  const rounded = toFixedDecimals(size, decimals, rounding);
  const sign = value.lt(0) ? '-' : plusSign ? '+' : '';
  return sign + groupDigits(toFixedDecimals(rounded, Math.max(minDecimals, decimals), 'truncate'));
}

/**
 * Formats a number with as many decimals as it needs, from `minDecimals` to `maxDecimals`. Keeps
 * the minus sign even if the number is rounded to zero. Returns null for an invalid number.
 */
export function formatDecimalGrouped(
  value: DecimalInput,
  minDecimals: number,
  maxDecimals: number,
  format: GroupedFormat = {},
): string | null {
  const number = tryParseDecimal(value);
  return number && groupedText(number, minDecimals, maxDecimals, format);
}

/**
 * Formats balances and amounts, truncated after `scale` decimals and padded with zeros to
 * `precision` decimals.
 */
export const formatAmountWithScale = (
  value: DecimalInput,
  precision: number,
  { plusSign = false, scale = precision }: { plusSign?: boolean; scale?: number } = {},
): string =>
  formatDecimalGrouped(value, precision, scale, { rounding: 'truncate', plusSign }) ??
  formatDecimal(0, 2);

/**
 * Like `formatDecimalGrouped`, but without a sign if the number is displayed as zero. The maximum
 * comes before the minimum here.
 */
export const formatDecimalMinMax = (
  value: DecimalInput,
  maxDecimals: number,
  minDecimals: number,
  rounding: RoundingMode,
): string =>
  withoutSignOfZero(groupedText(toDecimalOrZero(value), minDecimals, maxDecimals, { rounding }));
