import { type FuturesAccount, futuresAccountOf, useFuturesAssets } from '@/data/assets/accounts';
import { tryParseDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';

/** Of several names the first that is told counts. Nothing is told of what is 0; null while nobody knows. */
export type FuturesMoney = (
  ...names: readonly Exclude<keyof FuturesAccount, 'symbol' | 'coinFullName'>[]
) => Figure;

export function futuresMoneyOf(
  accounts: readonly FuturesAccount[] | undefined,
  coin: string,
): FuturesMoney {
  const account = futuresAccountOf(accounts, coin);
  return (...names) =>
    accounts ? tryParseDecimal(names.map((name) => account?.[name]).find(Boolean) ?? '0') : null;
}

/** What the futures account has of one coin: `useFuturesMoney('USDT')('availableForOpen')`. */
export const useFuturesMoney = (coin: string): FuturesMoney =>
  futuresMoneyOf(useFuturesAssets().data?.accountList, coin);
