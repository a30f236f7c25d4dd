/**
 * The accounts that a user has at the exchange: `data/assets/accounts/accountTable` says what each is. For a new
 * one `npm run check` names what lacks, but for its colour (`--color-account-…`, in both looks), its page of records
 * (`recordPages` of its feature), and, if it holds coins, what it holds (`KnownHoldings`, loaded by
 * `useTransferAccounts`), and how exactly (`sentAmount`); in the sandbox its wallet (`WALLET_NAMES`) and its sum
 * (`accountTotals`).
 */
export const ACCOUNT_KINDS = ['spot', 'futures', 'copying', 'earn'] as const;

export type AccountKind = (typeof ACCOUNT_KINDS)[number];
