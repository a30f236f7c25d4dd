/*
 * Loads the code of the coupon screen only when its path is opened.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/userCarCenter': async () => (await import('./screens/CouponsScreen')).CouponsScreen,
};
