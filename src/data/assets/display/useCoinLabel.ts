import { useCoin } from '@/data/markets';

/** What users call a coin: one that was renamed is still asked for by its old name. */
export const useCoinLabel = (coin: string): string => useCoin(coin)?.showName || coin;
