/** How the device writes numbers. */
export interface NumberSymbols {
  readonly decimalSeparator: string;
  readonly groupingSeparator: string;
}

let symbols: NumberSymbols = { decimalSeparator: '.', groupingSeparator: ',' };

export const numberSymbols = () => symbols;

/** They stand between Persian or Arabic digits only: the app writes 0 to 9. */
const OF_OTHER_DIGITS = ['٫', '٬'];

/** Set once, at start-up. A separator that the device leaves open keeps its usual form. */
export function setNumberSymbols({
  decimalSeparator,
  groupingSeparator,
}: Partial<NumberSymbols>): void {
  const separator = (sent: string | undefined, usual: string) =>
    sent && !OF_OTHER_DIGITS.includes(sent) ? sent : usual;
  const decimal = separator(decimalSeparator, '.');
  const grouping = separator(groupingSeparator, ',');
  symbols = {
    decimalSeparator: decimal,
    // One sign for both would make 1,234 and 1.234 look the same.
    groupingSeparator: grouping === decimal ? (decimal === ',' ? '.' : ',') : grouping,
  };
}

/** Where a number looks as in 1,234.5, which is most of our users. */
const PLAIN = /^(zh|ja|ko|th|en$|en-(US|GB|AU|CA|NZ|IE|SG|HK|IN|MY|PH)$)/;

/** Some devices name a language that is none, such as "C", or add to it, as in "en-US@posix". */
const LANGUAGE = /^[a-z]{2}[\w-]*/i;

/**
 * How numbers are written in a language: "de-AT". `Intl` is asked only where the answer is another
 * one, as it takes a tenth of a second to wake on a slow phone.
 */
export function numberSymbolsOf(named: string): NumberSymbols {
  const locale = LANGUAGE.exec(named)?.[0] ?? 'en';
  if (PLAIN.test(locale)) return { decimalSeparator: '.', groupingSeparator: ',' };
  // The digits are 0 to 9 in every language; Persian ones would bring separators of their own.
  const format = new Intl.NumberFormat(locale, { useGrouping: true, numberingSystem: 'latn' });
  const parts = format.formatToParts(1234567.8);
  const sign = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  return { decimalSeparator: sign('decimal'), groupingSeparator: sign('group') };
}

function group(whole: string, separator: string): string {
  const first = whole.startsWith('-') ? 1 : 0;
  let end = whole.length - 3;
  let grouped = whole;
  for (; end > first; end -= 3) grouped = grouped.slice(0, end) + separator + grouped.slice(end);
  return grouped;
}

/** For a text field, which shows a server's number without grouping. */
export function localizeDecimalPoint(text: string): string {
  const { decimalSeparator } = numberSymbols();
  return decimalSeparator === '.' ? text : text.replace('.', decimalSeparator);
}

/** Written with the device's separators, the whole part in groups of three digits. */
export function groupDigits(text: string): string {
  const point = text.indexOf('.');
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  if (point < 0) return group(text, groupingSeparator);
  return group(text.slice(0, point), groupingSeparator) + decimalSeparator + text.slice(point + 1);
}
