import { type FuturesAccount, futuresAccountOf, useFuturesAssets } from '@/data/assets/accounts';
import { tryParseDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';

/**
 * Function that returns an amount in the futures account: the first of the named fields that the
 * exchange has sent. The exchange omits fields that are 0, so the result is 0 if there is none.
 * Null until the account is loaded.
 */
export type FuturesMoney = (
  ...names: readonly Exclude<keyof FuturesAccount, 'symbol' | 'coinFullName'>[]
) => NullableDecimal;

export function futuresMoneyOf(
  accounts: readonly FuturesAccount[] | undefined,
  coin: string,
): FuturesMoney {
  const account = futuresAccountOf(accounts, coin);
  return (...names) =>
    accounts ? tryParseDecimal(names.map((name) => account?.[name]).find(Boolean) ?? '0') : null;
}

/**
 * Returns the amounts of one coin in the futures account:
 * `useFuturesMoney('USDT')('availableForOpen')`.
 */
export const useFuturesMoney = (coin: string): FuturesMoney =>
  futuresMoneyOf(useFuturesAssets().data?.accountList, coin);
