/*
 * Maps the path of the inbox to its screen, which is imported on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/messageCenter': async () => (await import('./screens/InboxScreen')).InboxScreen,
};
