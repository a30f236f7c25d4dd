/*
 * Maps paths to functions that import a screen only when they are called.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/userMyVipLevelScreen': async () => (await import('./screens/LevelScreen')).LevelScreen,
  '/myFeeRatesScreen': async () => (await import('./screens/FeeRatesScreen')).FeeRatesScreen,
};
