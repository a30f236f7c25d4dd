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
const NOISE = 8 * Number.EPSILON;

/** Number of digits up to which a floating-point number is exact. */
const MOST_DIGITS = 15;

/**
 * Formats a calculated number. Dozens of them are painted in every frame, and rounding them as
 * decimals would take too long.
 */
function calculatedText(value: number, precision: number, format: DecimalFormat) {
  const known = MOST_DIGITS - 1 - Math.floor(Math.log10(Math.abs(value)));
  const places = Math.max(0, Math.min(precision, known));
  return formatDecimal((value * (1 + NOISE)).toFixed(places), precision, format);
}

/** Smaller values are written with an exponent, because they would otherwise be a row of zeros. */
const SMALLEST_PLAIN = '1e-15';

/** Formats a number on the chart, rounded half up. Returns `--` if there is none. */
export function formatNumberText(
  value: DecimalInput,
  precision: number,
  options: NumberTextOptions = {},
): string {
  const { compact = false, suffix = '', thousands = false, trimZeros = false } = options;
  const format = { trimZeros, group: thousands };
  if (typeof value === 'number' && Math.abs(value) > 0 && !compact)
    return calculatedText(value, precision, format) + suffix;
  const decimal = tryParseDecimal(value);
  if (!decimal) return '--';
  if (decimal.isZero()) return options.zeroText ?? `0${suffix}`;
  if (!compact && decimal.abs().lte(SMALLEST_PLAIN)) {
    return formatDecimal(decimal.toSignificantDigits(precision + 1), undefined) + suffix;
  }
  const [number, unit] = compact ? splitCompactUnit(decimal) : [decimal, ''];
  const places = compact ? 2 : precision;
  return formatDecimal(number, places, { ...format, mode: 'round' }) + unit + suffix;
}

/** Formats a fraction as a percentage: 0.015 becomes `1.50%`. */
export const formatPercentText = (rate: Decimal): string =>
  formatNumberText(rate.times(100), 2, { suffix: '%' });

export const formatVolumeText = (volume: DecimalInput): string =>
  formatNumberText(volume, 2, { compact: true, trimZeros: true });
