import type { FeatureRoutes } from '@/navigation';

const home = async () => (await import('./screens/HomeScreen')).HomeScreen;

export const routes: FeatureRoutes = {
  '/zIzavScreen': home,
  '/zIzavHomePage': home,
};
