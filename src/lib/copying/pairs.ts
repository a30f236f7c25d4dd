import { ALL_PAIRS } from './limits';

/**
 * Replaces "ALL" with the symbols that the lead trader offers now, so that later ones are not
 * included automatically.
 */
export const expandAllPairs = (
  chosen: readonly string[],
  led: readonly string[],
): readonly string[] => (chosen.includes(ALL_PAIRS) ? led : chosen);

/** Returns the selected symbols that the lead trader still offers. */
export function stillOfferedPairs(
  chosen: readonly string[],
  led: readonly string[],
): readonly string[] {
  const named = expandAllPairs(chosen, led);
  return led.filter((pair) => named.includes(pair));
}

/**
 * Returns the symbols of a copy after the lead trader has changed the offered ones from `before` to
 * `led`.
 */
export function pairsAfterChange(
  followed: readonly string[],
  { before, led }: { readonly before: readonly string[]; readonly led: readonly string[] },
  followsNew: boolean,
): readonly string[] {
  const added = led.filter((pair) => !before.includes(pair) && !followed.includes(pair));
  return followsNew ? [...followed, ...added] : followed;
}
