import type { AccountKind } from '@/lib/accountKinds';
import { checkFuturesAccountOpen, dispatchDeepLink } from '@/navigation';

interface Opening {
  /** The key of its words among the texts. */
  readonly label: string;
  readonly begin: () => unknown;
}

/** What leads to an account that the user doesn't have yet; null where none has to be opened. */
export const OPENINGS = {
  spot: null,
  futures: { label: 'assets_transferAccountFutures', begin: checkFuturesAccountOpen },
  copying: null,
  earn: { label: 'assets_transferAccountEarn', begin: () => dispatchDeepLink('earn') },
} satisfies Readonly<Record<AccountKind, Opening | null>>;
