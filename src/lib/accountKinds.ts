/**
 * Accounts that a user has at the exchange, described in `data/assets/accounts/accountTable`. When
 * you add one, `npm run check` reports most of what is missing, except for:
 * - its colour `--color-account-…`, in both themes
 * - its page of records, in `recordPages` of its feature
 * - if it holds coins: its holdings in `KnownHoldings`, loaded by `useTransferAccounts`, and the
 *   precision of its amounts in `roundTransferAmount`
 * - in the sandbox: its wallet in `WALLET_NAMES`, and its total in `accountTotals`
 */
export const ACCOUNT_KINDS = ['spot', 'futures', 'copying', 'earn'] as const;

export type AccountKind = (typeof ACCOUNT_KINDS)[number];
