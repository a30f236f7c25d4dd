/**
 * Extracts the path under which the exchange stores a photo: the last four parts of its URL.
 * Returns null if the URL is shorter.
 */
export function photoPathOf(address: string): string | null {
  const parts = address.replace(/\?.*$/s, '').split('/');
  return parts.length < 4 ? null : parts.slice(-4).join('/');
}
