/** The accounts that a user has at the exchange. What each is stands in `data/assets/accounts`. */
export const ACCOUNT_KINDS = ['spot', 'futures', 'copying', 'earn'] as const;

export type AccountKind = (typeof ACCOUNT_KINDS)[number];
