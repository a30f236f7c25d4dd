import { type FuturesAccount, useFuturesAssets } from '@/data/assets/accounts';
import { tryParseDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';

/**
 * What the futures account has of one coin: `useFuturesMoney('USDT')('availableForOpen')`. Of several names
 * the first that is told counts. Nothing is told of what is 0; null while nobody knows.
 */
export function useFuturesMoney(coin: string) {
  const accounts = useFuturesAssets().data?.accountList;
  const account = accounts?.find(({ symbol }) => symbol.toUpperCase() === coin.toUpperCase());
  return (
    ...names: readonly Exclude<keyof FuturesAccount, 'symbol' | 'coinFullName'>[]
  ): Figure => {
    const told = names.map((name) => account?.[name]).find((sent) => sent != null);
    return accounts ? tryParseDecimal(told ?? '0') : null;
  };
}
