import {
  type Decimal,
  type DecimalInput,
  type RoundingMode,
  toDecimalOrZero,
  tryParseDecimal,
} from '../decimal';
import { fixedText, withoutSignOfZero } from './fixedText';
import { formatDecimal } from './formatDecimal';
import { groupDigits } from './numberSymbols';

interface GroupedFormat {
  /** Looks at the size of the number alone: -1.239 with `floor` and two decimals is -1.23. */
  readonly rounding?: RoundingMode;
  readonly plusSign?: boolean;
}

function groupedText(
  value: Decimal,
  least: number,
  most: number,
  { rounding = 'round', plusSign = false }: GroupedFormat,
): string {
  const size = value.abs();
  const digits = Math.min(most, size.decimalPlaces());
  const rounded = fixedText(size, digits, rounding);
  const sign = value.lt(0) ? '-' : plusSign ? '+' : '';
  return sign + groupDigits(fixedText(rounded, Math.max(least, digits), 'truncate'));
}

/**
 * As many decimals as the value needs, at least `least` and at most `most`. The sign is the
 * value's own, even when rounding leaves no digit of it. None when the value is no number.
 */
export function formatDecimalGrouped(
  value: DecimalInput,
  least: number,
  most: number,
  format: GroupedFormat = {},
): string | null {
  const decimal = tryParseDecimal(value);
  return decimal && groupedText(decimal, least, most, format);
}

/** Balances and amounts: padded to `precision` decimals, cut off after `scale`. */
export const formatAmountWithScale = (
  value: DecimalInput,
  precision: number,
  { plusSign = false, scale = precision }: { plusSign?: boolean; scale?: number } = {},
): string =>
  formatDecimalGrouped(value, precision, scale, { rounding: 'truncate', plusSign }) ??
  formatDecimal(0, 2);

/** Like `formatDecimalGrouped`, but what is shown as zero has no sign. */
export const formatDecimalMinMax = (
  value: DecimalInput,
  most: number,
  least: number,
  rounding: RoundingMode,
): string => withoutSignOfZero(groupedText(toDecimalOrZero(value), least, most, { rounding }));
