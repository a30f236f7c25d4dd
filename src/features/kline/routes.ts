import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/coinKline/:symbolType': async () => (await import('./screens/KlineScreen')).KlineScreen,
  '/landscapeKlineScreen': async () => (await import('./screens/LandscapeScreen')).LandscapeScreen,
};
