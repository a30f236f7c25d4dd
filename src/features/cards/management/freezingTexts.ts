/** Text keys of the buttons that freeze and unfreeze a card. */
export const FREEZING_TEXTS = {
  freeze: 'assets_managementCardFreeze',
  unfreeze: 'assets_managementCardUnfreeze',
} as const;

export type FreezingChange = keyof typeof FREEZING_TEXTS;
