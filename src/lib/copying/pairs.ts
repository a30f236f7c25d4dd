import { ALL_PAIRS } from './limits';

/** "ALL" is kept as the names of those that the lead trader leads at that time. */
export const namedPairs = (chosen: readonly string[], led: readonly string[]): readonly string[] =>
  chosen.includes(ALL_PAIRS) ? led : chosen;

/** What a choice comes to at present: it can name contracts that aren't led any more. */
export function presentPairs(chosen: readonly string[], led: readonly string[]): readonly string[] {
  const named = namedPairs(chosen, led);
  return led.filter((pair) => named.includes(pair));
}

/** What a copy follows once the lead trader leads `led` instead of `before`. */
export function pairsAfterChange(
  followed: readonly string[],
  { before, led }: { readonly before: readonly string[]; readonly led: readonly string[] },
  followsNew: boolean,
): readonly string[] {
  const added = led.filter((pair) => !before.includes(pair) && !followed.includes(pair));
  return followsNew ? [...followed, ...added] : followed;
}
