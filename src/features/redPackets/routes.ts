import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/redpackScreen': async () => (await import('./screens/CentreScreen')).CentreScreen,
  '/redpackCreateScreen': async () => (await import('./screens/CreateScreen')).CreateScreen,
  '/redpackRecordsScreen': async () => (await import('./screens/RecordsScreen')).RecordsScreen,
};
