import { Decimal, type DecimalInput, type RoundingMode } from '../decimal';
import { DECIMAL_ROUNDING } from '../decimal/Decimal';
import { groupDigits, localizeDecimalPoint } from './numberSymbols';
import { toDecimalText, toFixedDecimals, trimDecimalZeros } from './toFixedDecimals';

export interface DecimalFormat {
  /** Removes zeros at the end of the decimals. */
  readonly trimZeros?: boolean;
  readonly group?: boolean;
  readonly mode?: RoundingMode;
}

const MIN_EXTREME_LENGTH = '0.000000000000001'.length;

/**
 * Uses an exponent for extremely small and large numbers, whose long rows of zeros are unreadable.
 */
function withExponentIfExtreme(text: string, decimals: number | undefined): string {
  if (text.length < MIN_EXTREME_LENGTH) return text;
  const value = new Decimal(text);
  const size = value.abs();
  if (size.isZero() || (size.gt('1e-15') && size.lte('1e21'))) return text;
  return value.toExponential(decimals, DECIMAL_ROUNDING.round);
}

/**
 * Formats prices, amounts and balances for display: exactly `decimals` decimals, truncated, with
 * grouped thousands and the separators of the device. If the right number of decimals is unknown,
 * pass `undefined` to keep those of the value. Invalid values count as 0.
 */
export function formatDecimal(
  value: DecimalInput,
  decimals: number | undefined,
  { trimZeros = false, group = true, mode = 'truncate' }: DecimalFormat = {},
): string {
  const exact = withExponentIfExtreme(
    decimals === undefined ? toDecimalText(value) : toFixedDecimals(value, decimals, mode),
    decimals,
  );
  const text = trimZeros ? trimDecimalZeros(exact) : exact;
  return group && !text.includes('e') ? groupDigits(text) : localizeDecimalPoint(text);
}
