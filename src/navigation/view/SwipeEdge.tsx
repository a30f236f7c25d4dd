import { lazyExtra } from '@/ui-kit/lazyExtra';

/** Most phones have a back gesture of their own: the others load this one with their second page. */
export const SwipeEdge = lazyExtra(async () => (await import('./SwipeStrip')).SwipeStrip);
