import type { FuturesAssets } from '@/data/assets/accounts';
import type { Decimal } from '@/lib/decimal';
import { type GivenBonus, ownFuturesFunds } from '@/lib/transfers';

/** What of a coin can leave the futures account; null while nobody knows. */
export function futuresTransferable(
  assets: FuturesAssets | undefined,
  coin: string,
  bonus: GivenBonus | null | undefined,
): Decimal | null {
  const account = assets?.accountList.find(({ symbol }) => symbol === coin);
  return account ? ownFuturesFunds(account, bonus ?? null) : null;
}
