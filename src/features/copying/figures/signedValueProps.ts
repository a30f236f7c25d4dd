import { type DecimalFormat, formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { signedValueColour } from '@/ui-kit/theme/priceColours';

interface SignedFormat extends DecimalFormat {
  readonly decimals?: number;
  readonly unit?: string;
  /** Placeholder if the value isn't known, such as asterisks for a hidden one. */
  readonly missing?: string;
}

/** Formats a profit or loss with its sign and colour. Returns props for `LabelledValue`. */
export function signedValueProps(
  value: string | null | undefined,
  { decimals = 2, unit = '', missing = '--', ...format }: SignedFormat = {},
) {
  if (value == null) return { value: missing, valueClassName: 'text-primary' };
  const text = prefixPlusSign(formatDecimal(value, decimals, format));
  return { value: text + unit, valueClassName: signedValueColour(text, 'text-primary') };
}
