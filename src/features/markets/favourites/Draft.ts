/**
 * Favourites as the user has arranged them (`symbols`), and as they were saved at that time
 * (`from`).
 */
export interface Draft {
  readonly from: readonly string[];
  readonly symbols: readonly string[];
}

/**
 * Returns the draft with the changes that were made on other pages or devices since: without
 * deleted symbols, and with new ones at the end.
 */
export const mergeWithSaved = ({ from, symbols }: Draft, saved: readonly string[]) => [
  ...symbols.filter((symbol) => saved.includes(symbol)),
  ...saved.filter((symbol) => !from.includes(symbol)),
];
