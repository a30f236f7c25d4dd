/*
 * Imports the screen's module on demand, when the route's loader is called.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/goWebView': async () => (await import('./screens/WebPageScreen')).WebPageScreen,
};
