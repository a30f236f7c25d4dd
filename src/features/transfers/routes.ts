/*
 * Maps the transfer path to a loader that imports its screen on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/dwTransferScreen': async () => (await import('./screens/TransferScreen')).TransferScreen,
};
