import type { AccountKind } from '@/lib/accountKinds';
import { checkFuturesAccountOpen, dispatchDeepLink } from '@/navigation';

interface Opening {
  /** Text key. */
  readonly label: string;
  readonly begin: () => unknown;
}

/**
 * Ways to open an account that the user doesn't have yet. Null if the account needn't be opened.
 */
export const ACCOUNT_OPENINGS = {
  spot: null,
  futures: { label: 'assets_transferAccountFutures', begin: checkFuturesAccountOpen },
  copying: null,
  earn: { label: 'assets_transferAccountEarn', begin: () => dispatchDeepLink('earn') },
} satisfies Readonly<Record<AccountKind, Opening | null>>;
