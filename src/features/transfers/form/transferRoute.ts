import { TRANSFER_ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import type { TransferAccounts } from '../useTransferAccounts';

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
  const usual = from === 'spot' ? 'futures' : 'spot';
  return { from, to: isOther ? toAccount : usual, coin: coin || 'USDT' };
}

/**
 * Replaces a futures account that the user doesn't have with the earn account, if that supports the
 * coin.
 */
export function replaceClosedFutures(road: TransferRoute, { isOpen, coinsFor }: TransferAccounts) {
  const canEarn = isOpen('earn') && coinsFor('earn', 'earn')?.includes(road.coin);
  if (isOpen('futures') !== false || !canEarn) return road;
  const instead = (account: AccountKind, other: AccountKind) =>
    account !== 'futures' ? account : other === 'earn' ? 'spot' : 'earn';
  return { ...road, from: instead(road.from, road.to), to: instead(road.to, road.from) };
}
