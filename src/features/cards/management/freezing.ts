/** Both changes that holders make to their cards, and back: the keys of their names. */
export const FREEZING_NAMES = {
  freeze: 'assets_managementCardFreeze',
  unfreeze: 'assets_managementCardUnfreeze',
} as const;

export type Freezing = keyof typeof FREEZING_NAMES;
