import type { FeatureRoutes } from '@/navigation';

const application = () => import('./screens/ApplicationScreens');
const home = async () => (await import('./screens/HomeScreen')).HomeScreen;

export const routes: FeatureRoutes = {
  '/zIzavScreen': home,
  '/zIzavHomePage': home,
  '/zIzavShopScreen': async () => (await import('./screens/ShopScreen')).ShopScreen,
  '/zIzavB2bApplyScreen': async () => (await application()).BusinessScreen,
  '/zIzavB2cApplyScreen': async () => (await application()).PersonalScreen,
  '/zIzavApplyScreen': async () => (await import('./screens/SinglePageScreen')).SinglePageScreen,
};
