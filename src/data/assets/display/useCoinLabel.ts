import { findCoin, useCoin } from '@/data/markets';

/** Returns the displayed name of a coin. Requests still use the old name of a renamed coin. */
export const useCoinLabel = (coin: string): string => useCoin(coin)?.showName || coin;

/** For code outside React. */
export const coinLabel = (coin: string): string => findCoin(coin)?.showName || coin;
