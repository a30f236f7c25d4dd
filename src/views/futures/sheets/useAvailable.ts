import { useFuturesAssets } from '@/data/assets/accounts';
import { tryParseDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';

/** What can be spent on positions in that coin; null until it is known. */
export function useAvailable(marginCoin: string): Figure {
  const account = useFuturesAssets().data?.accountList.find(({ symbol }) => symbol === marginCoin);
  return tryParseDecimal(account?.availableForOpen);
}
