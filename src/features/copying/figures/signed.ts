import { type DecimalFormat, formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { signedValueColour } from '@/ui-kit/theme/priceColours';

interface SignedFormat extends DecimalFormat {
  readonly places?: number;
  readonly unit?: string;
  /** In place of what isn't known: stars for what somebody hides. */
  readonly missing?: string;
}

/** A gain or a loss with its sign and its colour; `{ value, valueClassName }` of a `LabelFigure`. */
export function signed(
  value: string | null | undefined,
  { places = 2, unit = '', missing = '--', ...format }: SignedFormat = {},
) {
  if (value == null) return { value: missing, valueClassName: 'text-primary' };
  const text = prefixPlusSign(formatDecimal(value, places, format));
  return { value: text + unit, valueClassName: signedValueColour(text, 'text-primary') };
}
