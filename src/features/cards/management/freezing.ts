/** Text keys of the changes that freeze and unfreeze a card. */
export const FREEZING_NAMES = {
  freeze: 'assets_managementCardFreeze',
  unfreeze: 'assets_managementCardUnfreeze',
} as const;

export type FreezingChange = keyof typeof FREEZING_NAMES;
