import { useFuturesAssets } from '@/data/assets/accounts';

/** Returns whether the futures account can hold this coin. */
export const useIsMarginCoin = (coin: string): boolean =>
  useFuturesAssets().data?.accountList.some(
    ({ symbol }) => symbol.toUpperCase() === coin.toUpperCase(),
  ) ?? false;
