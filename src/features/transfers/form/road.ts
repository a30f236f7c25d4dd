import { TRANSFER_ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import type { TransferAccounts } from '../useTransferAccounts';

export interface TransferRoad {
  readonly from: AccountKind;
  readonly to: AccountKind;
  readonly coin: string;
}

/** A link may name one account twice, or one whose money goes other ways. */
export function roadBetween(
  fromAccount: AccountKind,
  toAccount: AccountKind,
  coin: string,
): TransferRoad {
  const from = TRANSFER_ACCOUNTS.includes(fromAccount) ? fromAccount : 'spot';
  const isOther = toAccount !== from && TRANSFER_ACCOUNTS.includes(toAccount);
  const usual = from === 'spot' ? 'futures' : 'spot';
  return { from, to: isOther ? toAccount : usual, coin: coin || 'USDT' };
}

/** Who has no futures account meant to invest, if earn takes the coin. */
export function withoutClosedFutures(road: TransferRoad, { isOpen, coinsFor }: TransferAccounts) {
  const canEarn = isOpen('earn') && coinsFor('earn', 'earn')?.includes(road.coin);
  if (isOpen('futures') !== false || !canEarn) return road;
  const instead = (account: AccountKind, other: AccountKind) =>
    account !== 'futures' ? account : other === 'earn' ? 'spot' : 'earn';
  return { ...road, from: instead(road.from, road.to), to: instead(road.to, road.from) };
}
