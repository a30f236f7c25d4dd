/** A list as the user has left it, and as it was saved at that time. */
export interface Draft {
  readonly from: readonly string[];
  readonly symbols: readonly string[];
}

/** What has come and gone on another page or device meanwhile counts too. */
export const newest = ({ from, symbols }: Draft, saved: readonly string[]) => [
  ...symbols.filter((symbol) => saved.includes(symbol)),
  ...saved.filter((symbol) => !from.includes(symbol)),
];
