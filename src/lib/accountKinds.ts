/**
 * The accounts that a user has at the exchange. What each is stands in `data/assets/accounts/accountTable`.
 * For a new one the types ask for the rest: its tab (`AssetsTabPages`), a way to open it (`OPENINGS`), how its
 * transfers are found again (`TRACES`), and what is asked for anew after them (`RELOADS`). If it holds coins, it
 * also needs what it holds (`KnownHoldings`, loaded by `useTransferAccounts`), and how exactly (`sentAmount`). The
 * sandbox needs its wallet (`WALLET_NAMES`) and its sum (`accountTotals`).
 */
export const ACCOUNT_KINDS = ['spot', 'futures', 'copying', 'earn'] as const;

export type AccountKind = (typeof ACCOUNT_KINDS)[number];
