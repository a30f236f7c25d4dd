/** Whitespace and invisible characters, such as a zero-width space from a chat app. */
const INVISIBLE = /[\s\p{Cc}\p{Cf}]/u;

/** Skips invalid patterns, as they are written by hand. */
function readPatterns(patterns: string): RegExp[] {
  const toPattern = (text: string) => {
    try {
      return text.trim() === '' ? [] : [new RegExp(`^(?:${text})$`)];
    } catch {
      return [];
    }
  };
  try {
    const list: unknown = JSON.parse(patterns);
    return Array.isArray(list) ? list.map(String).flatMap(toPattern) : [];
  } catch {
    return toPattern(patterns);
  }
}

/**
 * Returns whether an address can belong to a network. `patterns` is a regular expression, or a JSON
 * list of them. If none of them is valid, accepts every address without whitespace or invisible
 * characters inside.
 */
export function fitsAddressPatterns(address: string, patterns: string | null): boolean {
  const trimmed = address.trim();
  if (INVISIBLE.test(trimmed)) return false;
  const usable = readPatterns(patterns ?? '');
  return usable.length === 0 || usable.some((pattern) => pattern.test(trimmed));
}
