import { type Decimal, type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { type DecimalFormat, formatDecimal, splitCompactUnit } from '@/lib/numbers';

export interface NumberTextOptions {
  readonly suffix?: string;
  readonly trimZeros?: boolean;
  /** Replaces the whole text if the value is zero. */
  readonly zeroText?: string;
  /** `1.23M` instead of `1234567`. Uses two decimals, regardless of the precision. */
  readonly compact?: boolean;
  readonly thousands?: boolean;
}

/**
 * Relative rounding error of calculated values. It is added before rounding, because a half would
 * otherwise sometimes be rounded down.
 */
const ROUNDING_ERROR = 8 * Number.EPSILON;

/** Number of digits up to which a floating-point number is exact. */
const MAX_EXACT_DIGITS = 15;

/**
 * Formats a calculated number. Dozens of them are painted in every frame, and rounding them as
 * decimals would take too long.
 */
function formatCalculatedNumber(value: number, precision: number, format: DecimalFormat) {
  const exactDecimals = MAX_EXACT_DIGITS - 1 - Math.floor(Math.log10(Math.abs(value)));
  const decimals = Math.max(0, Math.min(precision, exactDecimals));
  return formatDecimal((value * (1 + ROUNDING_ERROR)).toFixed(decimals), precision, format);
}

/**
 * Largest value that is written with an exponent, because it would otherwise be a row of zeros.
 */
const MAX_EXPONENTIAL = '1e-15';

/** Formats a number on the chart, rounded half up. Returns `--` if `value` isn't a number. */
export function formatNumberText(
  value: DecimalInput,
  precision: number,
  options: NumberTextOptions = {},
): string {
  const { compact = false, suffix = '', thousands = false, trimZeros = false } = options;
  const format = { trimZeros, group: thousands };
  if (typeof value === 'number' && Math.abs(value) > 0 && !compact)
    return formatCalculatedNumber(value, precision, format) + suffix;
  const decimal = tryParseDecimal(value);
  if (!decimal) return '--';
  if (decimal.isZero()) return options.zeroText ?? `0${suffix}`;
  if (!compact && decimal.abs().lte(MAX_EXPONENTIAL)) {
    return formatDecimal(decimal.toSignificantDigits(precision + 1), undefined) + suffix;
  }
  const [number, unit] = compact ? splitCompactUnit(decimal) : [decimal, ''];
  const decimals = compact ? 2 : precision;
  return formatDecimal(number, decimals, { ...format, mode: 'round' }) + unit + suffix;
}

/** Formats a fraction as a percentage: 0.015 becomes `1.50%`. */
export const formatPercentText = (rate: Decimal): string =>
  formatNumberText(rate.times(100), 2, { suffix: '%' });

export const formatVolumeText = (volume: DecimalInput): string =>
  formatNumberText(volume, 2, { compact: true, trimZeros: true });
