import { ALL_PAIRS } from './limits';

/**
 * Replaces "ALL" with the symbols that the lead trader offers now, so that later ones are not
 * included automatically.
 */
export const expandAllPairs = (
  selected: readonly string[],
  offered: readonly string[],
): readonly string[] => (selected.includes(ALL_PAIRS) ? offered : selected);

/** Returns the selected symbols that the lead trader still offers. */
export function stillOfferedPairs(
  selected: readonly string[],
  offered: readonly string[],
): readonly string[] {
  const selectedPairs = expandAllPairs(selected, offered);
  return offered.filter((pair) => selectedPairs.includes(pair));
}

/**
 * Returns the symbols of a copy after the lead trader has changed the offered ones from `before` to
 * `offered`. Adds new ones only with `followsNewPairs`.
 */
export function pairsAfterChange(
  followed: readonly string[],
  { before, offered }: { readonly before: readonly string[]; readonly offered: readonly string[] },
  followsNewPairs: boolean,
): readonly string[] {
  const added = offered.filter((pair) => !before.includes(pair) && !followed.includes(pair));
  return followsNewPairs ? [...followed, ...added] : followed;
}
