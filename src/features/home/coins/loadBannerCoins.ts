import { createStore } from 'zustand/vanilla';
import { type CoinLaunch, readLaunches } from '@/data/markets/launches';
import { get } from '@/net/http';
import { keepAnswer, keptAnswer } from '@/platform/storage';

const KEPT = 'key_HomeBannerCoinList_Cache';

interface BannerCoins {
  /** "failed" only while there is nothing to show. */
  readonly status: 'loading' | 'failed' | 'ready';
  readonly items: readonly CoinLaunch[];
}

/** The first prices of the app are theirs: they don't wait for what keeps the other answers. */
export const bannerCoins = createStore<BannerCoins>(() => ({ status: 'loading', items: [] }));

/** What the last run has shown stands there until the exchange has answered. */
function restore() {
  const items = keptAnswer(KEPT, readLaunches) ?? [];
  if (items.length > 0) bannerCoins.setState({ status: 'ready', items });
}

let underWay: Promise<boolean> | null = null;

/** Answers whether they have come. Who asks while an answer is under way gets the same one. */
export function loadBannerCoins(): Promise<boolean> {
  underWay ??= load().finally(() => {
    underWay = null;
  });
  return underWay;
}

/** An empty list leaves those that are there. */
async function load(): Promise<boolean> {
  if (bannerCoins.getState().items.length === 0) restore();
  const { data } = await get('/spot/api/common/banner-list', { read: readLaunches });
  const known = bannerCoins.getState().items;
  if (data && data.length > 0) {
    void keepAnswer(KEPT, data);
    bannerCoins.setState({ status: 'ready', items: data });
  } else if (known.length === 0) {
    bannerCoins.setState({ status: data ? 'ready' : 'failed' });
  }
  return data !== null;
}
