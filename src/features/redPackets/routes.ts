import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/redpackScreen': async () => (await import('./screens/CentreScreen')).CentreScreen,
  '/assets/red-packet': async () => (await import('./screens/CentreScreen')).LinkedScreen,
  '/redpackCreateScreen': async () => (await import('./screens/CreateScreen')).CreateScreen,
  '/redpackRecordsScreen': async () => (await import('./screens/RecordsScreen')).RecordsScreen,
};
