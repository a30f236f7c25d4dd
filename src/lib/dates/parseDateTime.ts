/**
 * Returns epoch milliseconds, or NaN. Text without a time zone is in local time. Replaces the space
 * before the time, which some devices can't parse.
 */
export function parseDateTime(text: string): number {
  const written = text.trim().replace(' ', 'T');
  return Date.parse(/^[\d-]+$/.test(written) ? `${written}T00:00` : written);
}
