/*
 * Maps the paths of the notice list and of a single notice to screens imported on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/noticeListScreen': async () => (await import('./screens/NoticeListScreen')).NoticeListScreen,
  '/noticeDetailsScreen': async () => (await import('./screens/NoticeScreen')).NoticeScreen,
};
