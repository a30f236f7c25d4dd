/**
 * Extracts the path under which the exchange stores a photo: the last four parts of its URL.
 * Returns null if the URL is shorter.
 */
export function photoPathOf(url: string): string | null {
  const parts = url.replace(/\?.*$/s, '').split('/');
  return parts.length < 4 ? null : parts.slice(-4).join('/');
}
