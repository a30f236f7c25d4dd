/*
 * Maps the edit page's path to a function that imports its screen on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/marketCollectionsEditScreen': async () =>
    (await import('./screens/FavouritesEditScreen')).FavouritesEditScreen,
};
