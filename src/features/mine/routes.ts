/*
 * Maps the path for switching accounts to its screen, imported on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/switchAccount': async () => (await import('./screens/SwitchAccountScreen')).SwitchAccountScreen,
};
