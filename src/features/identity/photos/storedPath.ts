/** What the exchange knows a photo by: the last four parts of the address that shows it; null for another kind. */
export function storedPath(address: string): string | null {
  const parts = address.replace(/\?.*$/s, '').split('/');
  return parts.length < 4 ? null : parts.slice(-4).join('/');
}
