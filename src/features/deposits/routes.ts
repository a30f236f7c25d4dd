/*
 * Maps both deposit paths to one screen, imported only when needed.
 */
import type { FeatureRoutes } from '@/navigation';

const deposit = async () => (await import('./screens/DepositScreen')).DepositScreen;

export const routes: FeatureRoutes = {
  '/depositHome': deposit,
  '/depositTabScreen': deposit,
};
