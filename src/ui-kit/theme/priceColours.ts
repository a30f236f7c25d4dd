type Amount = string | number | { toString(): string } | null | undefined;

/** Returns whether a formatted number is negative. "-0.00" isn't. */
const isBelowZero = (text: string) => /^-.*[1-9]/.test(text);
const isZero = (text: string) => !/[1-9]/.test(text);

/**
 * Returns the class that colours a price change. Zero counts as a rise; a missing value has no
 * colour.
 */
export function priceChangeColour(change: Amount): 'text-rise' | 'text-fall' | undefined {
  if (change === null || change === undefined) return undefined;
  return isBelowZero(String(change)) ? 'text-fall' : 'text-rise';
}

/** Returns the class that colours a profit or loss. Zero and "--" get the `neutral` colour. */
export function signedValueColour(value: Amount, neutral = 'text-secondary'): string {
  const text = String(value ?? '');
  if (isZero(text)) return neutral;
  return isBelowZero(text) ? 'text-fall' : 'text-rise';
}
