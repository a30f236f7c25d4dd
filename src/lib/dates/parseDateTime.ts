/**
 * Returns epoch milliseconds, or NaN. Text without a time zone is in local time. Replaces the space
 * before the time, which some devices can't parse.
 */
export function parseDateTime(text: string): number {
  const isoText = text.trim().replace(' ', 'T');
  return Date.parse(/^[\d-]+$/.test(isoText) ? `${isoText}T00:00` : isoText);
}
