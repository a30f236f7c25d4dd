/*
 * Loads the search screen by dynamic import when the route's function is called.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/searchScreen': async () => (await import('./screens/SearchScreen')).SearchScreen,
};
