import { numberSymbols } from './numberSymbols';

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
