import { lazyComponent } from '@/ui-kit/lazyComponent';

/** `PriceCurve`, loaded on demand so that the prices next to it appear first. */
export const LazyPriceCurve = lazyComponent(async () => (await import('./PriceCurve')).PriceCurve);
