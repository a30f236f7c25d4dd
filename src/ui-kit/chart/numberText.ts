import { type Decimal, type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal, splitCompactUnit } from '@/lib/numbers';

export interface NumberTextOptions {
  readonly prefix?: string;
  readonly suffix?: string;
  readonly trimZeros?: boolean;
  /** Stands alone for a value of zero. */
  readonly zeroText?: string;
  /** 1.23M instead of 1234567, always with two decimals. */
  readonly compact?: boolean;
  readonly thousands?: boolean;
}

/** Calculated values end in digits that nobody meant: 0.30000000000000004. */
const meant = (value: DecimalInput) => (typeof value === 'number' ? value.toPrecision(15) : value);

function digitsOf(value: Decimal, precision: number, options: NumberTextOptions): string {
  const { compact = false, thousands = false, trimZeros = false } = options;
  if (value.isZero() && !compact) return '0';
  const [number, unit] = compact ? splitCompactUnit(value) : [value, ''];
  const places = compact ? 2 : precision;
  return formatDecimal(number, places, { trimZeros, group: thousands, mode: 'round' }) + unit;
}

/** Every number on the chart, rounded half up; "--" where there is none. */
export function formatNumberText(
  value: DecimalInput,
  precision: number,
  options: NumberTextOptions = {},
): string {
  const { prefix = '', suffix = '', zeroText } = options;
  const decimal = tryParseDecimal(meant(value));
  if (!decimal) return '--';
  if (zeroText !== undefined && decimal.isZero()) return zeroText;
  return prefix + digitsOf(decimal, precision, options) + suffix;
}

/** 0.015 is 1.50%. */
export const formatPercentText = (rate: Decimal): string =>
  formatNumberText(rate.times(100), 2, { suffix: '%' });

export const formatVolumeText = (volume: DecimalInput): string =>
  formatNumberText(volume, 2, { compact: true, trimZeros: true });
