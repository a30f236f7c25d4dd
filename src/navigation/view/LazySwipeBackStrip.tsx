import { lazyComponent } from '@/ui-kit/lazyComponent';

/**
 * Most phones have a back gesture of their own. Others load this one when the second page opens.
 */
export const LazySwipeBackStrip = lazyComponent(
  async () => (await import('./SwipeBackStrip')).SwipeBackStrip,
);
