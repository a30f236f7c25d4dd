/*
 * Loads the coin search screen only when its route needs it.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/assetSearch': async () => (await import('./screens/CoinSearchScreen')).CoinSearchScreen,
};
