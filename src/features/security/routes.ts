import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/passkeyHomeScreen': async () => (await import('./screens/PasskeyHomeScreen')).PasskeyHomeScreen,
};
