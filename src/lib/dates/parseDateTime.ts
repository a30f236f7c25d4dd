/**
 * Milliseconds, or NaN. A day alone, and a time without a zone, are the phone's own; with a blank
 * before the time, some devices can't read it.
 */
export function parseDateTime(text: string): number {
  const written = text.trim().replace(' ', 'T');
  return Date.parse(/^[\d-]+$/.test(written) ? `${written}T00:00` : written);
}
