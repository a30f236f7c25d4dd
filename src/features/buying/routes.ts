import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/buyCryptoScreen': async () => (await import('./screens/BuyingScreen')).BuyingScreen,
  '/buyCryptoPayScreen': async () => (await import('./screens/PaymentScreen')).PaymentScreen,
};
