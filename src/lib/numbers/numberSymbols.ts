/** Separators that the device uses in numbers. */
export interface NumberSymbols {
  readonly decimalSeparator: string;
  readonly groupingSeparator: string;
}

let symbols: NumberSymbols = { decimalSeparator: '.', groupingSeparator: ',' };

export const numberSymbols = () => symbols;

/**
 * Separators for Persian and Arabic digits. Ignored, since the app always writes the digits 0 to 9.
 */
const ARABIC_SEPARATORS = ['٫', '٬'];

/** Called once at start-up. Separators that the device doesn't specify get their default. */
export function setNumberSymbols({
  decimalSeparator,
  groupingSeparator,
}: Partial<NumberSymbols>): void {
  const separator = (reported: string | undefined, fallback: string) =>
    reported && !ARABIC_SEPARATORS.includes(reported) ? reported : fallback;
  const decimal = separator(decimalSeparator, '.');
  const grouping = separator(groupingSeparator, ',');
  symbols = {
    decimalSeparator: decimal,
    // If both were the same, 1,234 and 1.234 would look alike.
    groupingSeparator: grouping === decimal ? (decimal === ',' ? '.' : ',') : grouping,
  };
}

/** Languages that write numbers like 1,234.5. Most users have one of them. */
const ENGLISH_STYLE = /^(zh|ja|ko|th|en$|en-(US|GB|AU|CA|NZ|IE|SG|HK|IN|MY|PH)$)/;

/** Some devices report an invalid language such as "C", or add a suffix as in "en-US@posix". */
const LANGUAGE_TAG = /^[a-z]{2}[a-z\d-]*/i;

/**
 * Returns the separators for a language such as "de-AT". Avoids `Intl` for the most common
 * languages, since its first use takes a tenth of a second on a slow phone.
 */
export function numberSymbolsOf(language: string): NumberSymbols {
  const locale = LANGUAGE_TAG.exec(language)?.[0] ?? 'en';
  if (ENGLISH_STYLE.test(locale)) return { decimalSeparator: '.', groupingSeparator: ',' };
  // Use the digits 0 to 9 in every language, as Persian digits would have other separators.
  const format = new Intl.NumberFormat(locale, { useGrouping: true, numberingSystem: 'latn' });
  const parts = format.formatToParts(1234567.8);
  const symbolOf = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  return { decimalSeparator: symbolOf('decimal'), groupingSeparator: symbolOf('group') };
}

function group(whole: string, separator: string): string {
  const first = whole.startsWith('-') ? 1 : 0;
  let end = whole.length - 3;
  let grouped = whole;
  for (; end > first; end -= 3) grouped = grouped.slice(0, end) + separator + grouped.slice(end);
  return grouped;
}

/**
 * Replaces the decimal point with the separator of the device, without grouping. For example for
 * numbers in text fields.
 */
export function localizeDecimalPoint(text: string): string {
  const { decimalSeparator } = numberSymbols();
  return decimalSeparator === '.' ? text : text.replace('.', decimalSeparator);
}

/** Formats a number with the separators of the device, in groups of three digits. */
export function groupDigits(text: string): string {
  const point = text.indexOf('.');
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  if (point < 0) return group(text, groupingSeparator);
  return group(text.slice(0, point), groupingSeparator) + decimalSeparator + text.slice(point + 1);
}
