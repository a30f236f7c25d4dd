/*
 * Maps paths and kinds of records to functions that import a screen when called, so loading these
 * tables doesn't load the screens.
 */
import type { FeatureRoutes } from '@/navigation';
import type { RecordPages } from '@/views/records';

export const routes: FeatureRoutes = {
  '/buyCryptoScreen': async () => (await import('./screens/BuyingScreen')).BuyingScreen,
  '/buyCryptoPayScreen': async () => (await import('./screens/PaymentScreen')).PaymentScreen,
};

export const recordPages: RecordPages = {
  c2cOrders: async () => (await import('./screens/OrderRecords')).OrderRecords,
};
