type Amount = string | number | { toString(): string } | null | undefined;

/** A sign counts only before a digit other than nought: "-0.00" is neither up nor down. */
const isBelowZero = (text: string) => /^-.*[1-9]/.test(text);
const isZero = (text: string) => !/[1-9]/.test(text);

/** The class that colours a price change; no change counts as a rise, no value has no colour. */
export function priceChangeColour(change: Amount): 'text-rise' | 'text-fall' | undefined {
  if (change === null || change === undefined) return undefined;
  return isBelowZero(String(change)) ? 'text-fall' : 'text-rise';
}

/** The class that colours a gain or a loss; nothing gained and "--" stay neutral. */
export function signedValueColour(value: Amount, neutral = 'text-secondary'): string {
  const text = String(value ?? '');
  if (isZero(text)) return neutral;
  return isBelowZero(text) ? 'text-fall' : 'text-rise';
}
