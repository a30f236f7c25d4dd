/**
 * Favourites as the user has arranged them (`symbols`), and as they were saved at that time
 * (`original`).
 */
export interface FavouritesDraft {
  readonly original: readonly string[];
  readonly symbols: readonly string[];
}

/**
 * Returns the draft with the changes that were made on other pages or devices since: without
 * deleted symbols, and with new ones at the end.
 */
export const mergeWithSaved = (
  { original, symbols }: FavouritesDraft,
  saved: readonly string[],
) => [
  ...symbols.filter((symbol) => saved.includes(symbol)),
  ...saved.filter((symbol) => !original.includes(symbol)),
];
