import { lazyComponent } from '@/ui-kit/lazyComponent';

/** Back gesture for devices that have none of their own. Loaded only when the second page opens. */
export const LazySwipeBackStrip = lazyComponent(
  async () => (await import('./SwipeBackStrip')).SwipeBackStrip,
);
