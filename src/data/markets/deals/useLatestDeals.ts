import { useLiveValue } from '@/net/streams';
import type { MarketType } from '../MarketType';
import type { Deal } from './Deal';
import { latestDeals } from './latestDeals';

/**
 * The latest hundred deals of a symbol, the newest first: a new list at most once per animation
 * frame. Undefined until the first has come.
 */
export const useLatestDeals = (market: MarketType, symbol: string): readonly Deal[] | undefined =>
  useLiveValue(latestDeals[market], symbol);
