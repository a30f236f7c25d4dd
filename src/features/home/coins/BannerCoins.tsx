import { useEffect } from 'react';
import { useStore } from 'zustand';
import { symbolRefOf, useAfterLaunch } from '@/data/markets/launches';
import { useExchangeState } from '@/net/domains';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { RetryNotice } from '../RetryNotice';
import { CoinCard } from './CoinCard';
import { bannerCoins, loadBannerCoins } from './loadBannerCoins';

const RETRY_SECONDS = 5;

/** Major coins and new listings, side by side. Renders nothing if the exchange sends none. */
export function BannerCoins() {
  const { status, items } = useStore(bannerCoins);
  const isReachable = useExchangeState() === 'open';
  // Loads the coins each time the page is opened, as new ones may have been listed, and when the
  // exchange is reachable again.
  useEffect(() => {
    if (isReachable) void loadBannerCoins();
  }, [isReachable]);
  useIntervalTask(RETRY_SECONDS, loadBannerCoins, {
    paused: status !== 'failed',
    waitsFirst: true,
  });
  useAfterLaunch(items, loadBannerCoins);
  if (status === 'ready' && items.length === 0) return null;
  if (items.length === 0) {
    return (
      <div className="mt-6 h-32">
        {status === 'failed' ? <RetryNotice onRetry={loadBannerCoins} /> : <CardsSkeleton />}
      </div>
    );
  }
  return (
    <ul className="mt-6 flex snap-x scroll-px-4 gap-3 overflow-x-auto px-4 [scrollbar-width:none]">
      {items.map((coin) => {
        const { market, symbol } = symbolRefOf(coin);
        return (
          <li key={`${market}_${symbol}`} className="snap-start">
            <CoinCard coin={coin} market={market} symbol={symbol} />
          </li>
        );
      })}
    </ul>
  );
}

const CardsSkeleton = () => (
  <Skeleton className="flex gap-3 overflow-clip px-4">
    {repeat(
      3,
      <div className="flex h-32 w-38.5 shrink-0 flex-col rounded-2xl bg-surface p-3">
        <SkeletonBlock className="h-5 w-20" />
        <SkeletonBlock className="mt-2 h-6 w-24" />
        <SkeletonBlock className="mt-auto h-4 w-full" />
      </div>,
    )}
  </Skeleton>
);
