import type { FuturesAssets } from '@/data/balances';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { decimalText, optional, orElse, record } from '@/lib/read';
import { get } from '@/net/http';

const amount = orElse(optional(decimalText), null);
const readBonus = record({ amountTotal: amount, amountUsed: amount });

/** What is left of a trading bonus lies in the futures account but can't leave it. */
async function bonusLeft(): Promise<Decimal> {
  const { data } = await get('/futures/api/api/bonus/get_active_bonus', { read: readBonus });
  return toDecimalOrZero(data?.amountTotal).minus(toDecimalOrZero(data?.amountUsed));
}

/** What could be moved to the spot account of a coin. Bonuses are given in the coin that buys. */
export async function futuresTransferable(
  assets: FuturesAssets | undefined,
  coin: string,
  isBuy: boolean,
): Promise<Decimal> {
  const account = assets?.accountList.find(({ symbol }) => symbol === coin);
  const available = toDecimalOrZero(account?.availableAmount);
  if (!isBuy || available.isZero()) return available;
  const free = available.minus(await bonusLeft());
  return free.gt(0) ? free : new Decimal(0);
}
