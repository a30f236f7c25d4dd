import { findCoin, useCoin } from '@/data/markets';

/** What users call a coin: one that was renamed is still asked for by its old name. */
export const useCoinLabel = (coin: string): string => useCoin(coin)?.showName || coin;

/** For code outside views. */
export const coinLabel = (coin: string): string => findCoin(coin)?.showName || coin;
