import { Decimal, type DecimalInput, type RoundingMode } from '../decimal';
import { DECIMAL_ROUNDING } from '../decimal/Decimal';
import { fixedText, plainText, trimDecimalZeros } from './fixedText';
import { groupDigits, localizeDecimalPoint } from './numberSymbols';

export interface DecimalFormat {
  /** Leaves out zeros at the end of the fraction. */
  readonly trimZeros?: boolean;
  readonly group?: boolean;
  readonly mode?: RoundingMode;
}

const SHORTEST_EXTREME = '0.000000000000001'.length;

/** Beyond these limits a row of zeros can't be read; the exponent can. */
function withExponentIfExtreme(text: string, places: number | undefined): string {
  if (text.length < SHORTEST_EXTREME) return text;
  const value = new Decimal(text);
  const size = value.abs();
  if (size.isZero() || (size.gt('1e-15') && size.lte('1e21'))) return text;
  return value.toExponential(places, DECIMAL_ROUNDING.round);
}

/**
 * How prices, amounts and balances are shown: exactly `places` decimals, digits beyond them cut
 * off, thousands grouped, the device's separators. Where nobody knows how many there should be,
 * `undefined` leaves them as they were sent. A value that is no number counts as 0.
 */
export function formatDecimal(
  value: DecimalInput,
  places: number | undefined,
  { trimZeros = false, group = true, mode = 'truncate' }: DecimalFormat = {},
): string {
  const exact = withExponentIfExtreme(
    places === undefined ? plainText(value) : fixedText(value, places, mode),
    places,
  );
  const text = trimZeros ? trimDecimalZeros(exact) : exact;
  return group && !text.includes('e') ? groupDigits(text) : localizeDecimalPoint(text);
}
