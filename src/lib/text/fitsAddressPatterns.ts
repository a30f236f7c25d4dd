/** Spaces and signs that nobody sees, such as a zero-width one from a chat. */
const UNSEEN = /[\s\p{Cc}\p{Cf}]/u;

/** What can't be used is left out: a pattern is written by hand. */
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
 * Whether an address may belong to a network, as far as `patterns` (a JSON list, or a single one)
 * can tell: where there is no usable one, every address without spaces in it may.
 */
export function fitsAddressPatterns(address: string, patterns: string | null): boolean {
  const trimmed = address.trim();
  if (UNSEEN.test(trimmed)) return false;
  const usable = readPatterns(patterns ?? '');
  return usable.length === 0 || usable.some((pattern) => pattern.test(trimmed));
}
