import { createStore } from 'zustand/vanilla';
import { type PromotedCoin, readPromotedCoins } from '@/data/markets/launches';
import { get } from '@/net/http';
import { cachedResponse, cacheResponse } from '@/platform/storage';

const CACHE_KEY = 'key_HomeBannerCoinList_Cache';

interface BannerCoins {
  /** `failed` only if there are no coins to show, not even cached ones. */
  readonly status: 'loading' | 'failed' | 'ready';
  readonly items: readonly PromotedCoin[];
}

/**
 * A store instead of a query, because these are the first prices that the app shows. The code for
 * queries is loaded later.
 */
export const bannerCoins = createStore<BannerCoins>(() => ({ status: 'loading', items: [] }));

/** Shows the coins of the last run until the exchange responds. */
function showCachedCoins() {
  const items = cachedResponse(CACHE_KEY, readPromotedCoins) ?? [];
  if (items.length > 0) bannerCoins.setState({ status: 'ready', items });
}

let pendingLoad: Promise<boolean> | null = null;

/** Returns whether the request succeeded. Parallel calls share one request. */
export function loadBannerCoins(): Promise<boolean> {
  pendingLoad ??= load().finally(() => {
    pendingLoad = null;
  });
  return pendingLoad;
}

/** Keeps the displayed coins if the request fails, or if the exchange sends an empty list. */
async function load(): Promise<boolean> {
  if (bannerCoins.getState().items.length === 0) showCachedCoins();
  const { data } = await get('/spot/api/common/banner-list', { read: readPromotedCoins });
  const displayed = bannerCoins.getState().items;
  if (data && data.length > 0) {
    void cacheResponse(CACHE_KEY, data);
    bannerCoins.setState({ status: 'ready', items: data });
  } else if (displayed.length === 0) {
    bannerCoins.setState({ status: data ? 'ready' : 'failed' });
  }
  return data !== null;
}
