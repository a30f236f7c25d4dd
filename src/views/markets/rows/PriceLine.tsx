import { lazyExtra } from '@/ui-kit/lazyExtra';

/** The way of a price in the last day. Prices come first: it stands beside one that is there already. */
export const PriceLine = lazyExtra(async () => (await import('./PriceCurve')).PriceCurve);
