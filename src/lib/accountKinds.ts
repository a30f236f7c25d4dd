/**
 * The accounts that a user has at the exchange. What each is stands in `data/assets/accounts/accountTable`.
 * A new one also needs, where it can be opened, a way there (`ClosedAccount`), and, if it holds coins, what it
 * holds (`KnownHoldings`, loaded by `useTransferAccounts`), how exactly (`sentAmount`), and how its transfers are
 * found again (`TRACES`, which the types ask for).
 */
export const ACCOUNT_KINDS = ['spot', 'futures', 'copying', 'earn'] as const;

export type AccountKind = (typeof ACCOUNT_KINDS)[number];
