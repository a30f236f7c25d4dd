import { TRANSFER_ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import type { TransferAccounts } from '../useTransferAccounts';

/** What is transferred, and between which accounts. */
export interface TransferRoute {
  readonly from: AccountKind;
  readonly to: AccountKind;
  readonly coin: string;
}

/**
 * Returns a valid transfer for the accounts in a link. The link may contain the same account twice,
 * or one that doesn't support transfers.
 */
export function resolveTransferRoute(
  fromAccount: AccountKind,
  toAccount: AccountKind,
  coin: string,
): TransferRoute {
  const from = TRANSFER_ACCOUNTS.includes(fromAccount) ? fromAccount : 'spot';
  const isOther = toAccount !== from && TRANSFER_ACCOUNTS.includes(toAccount);
  const defaultTarget = from === 'spot' ? 'futures' : 'spot';
  return { from, to: isOther ? toAccount : defaultTarget, coin: coin || 'USDT' };
}

/**
 * If the user has no futures account, but an earn account that supports the coin, replaces futures
 * with earn. If the other account is earn already, replaces futures with spot.
 */
export function replaceClosedFutures(route: TransferRoute, { isOpen, coinsFor }: TransferAccounts) {
  const canEarn = isOpen('earn') && coinsFor('earn', 'earn')?.includes(route.coin);
  if (isOpen('futures') !== false || !canEarn) return route;
  const replaceFutures = (account: AccountKind, other: AccountKind) =>
    account !== 'futures' ? account : other === 'earn' ? 'spot' : 'earn';
  return {
    ...route,
    from: replaceFutures(route.from, route.to),
    to: replaceFutures(route.to, route.from),
  };
}
