const MAX_END_LENGTH = 4;

/**
 * Shortens an address to "bc1q…x9f2", which is enough to tell the addresses for a coin apart. Never
 * returns the whole address, even if it is short.
 */
export function shortAddress(address: string): string {
  const end = Math.min(MAX_END_LENGTH, Math.floor(address.length / 3));
  return `${address.slice(0, end)}…${address.slice(address.length - end)}`;
}
