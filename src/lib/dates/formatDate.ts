import { zeroPaddedText } from '../text/zeroPaddedText';

function utcOffset(date: Date): string {
  const minutes = -date.getTimezoneOffset();
  return (minutes < 0 ? '-' : '+') + zeroPaddedText(Math.trunc(Math.abs(minutes) / 60), 2);
}

const FIELDS: Record<string, (date: Date) => string> = {
  yyyy: (date) => zeroPaddedText(date.getFullYear(), 4),
  MM: (date) => zeroPaddedText(date.getMonth() + 1, 2),
  dd: (date) => zeroPaddedText(date.getDate(), 2),
  HH: (date) => zeroPaddedText(date.getHours(), 2),
  mm: (date) => zeroPaddedText(date.getMinutes(), 2),
  ss: (date) => zeroPaddedText(date.getSeconds(), 2),
  TT: utcOffset,
};

/**
 * Formats a local time for display. For requests, use `timeForExchange`. `TT` in the pattern is the
 * offset from UTC in hours. Returns "--" for invalid and missing times, including 0.
 */
export function formatDate(
  time: Date | number | null | undefined,
  pattern = 'yyyy-MM-dd HH:mm:ss',
): string {
  const date = new Date(time || Number.NaN);
  if (Number.isNaN(date.getTime())) return '--';
  return pattern.replace(/yyyy|MM|dd|HH|mm|ss|TT/g, (field) => FIELDS[field]?.(date) ?? field);
}
