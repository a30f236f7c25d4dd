/*
 * Maps a route to a loader that imports its screen on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/liveActivityDebug': async () =>
    (await import('./screens/LiveActivityTestScreen')).LiveActivityTestScreen,
};
