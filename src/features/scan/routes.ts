/*
 * Maps two paths to functions that import their screen only when called.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/dwScanAddressQRCode': async () => (await import('./screens/ScanScreen')).ScanScreen,
  '/scanLogin': async () => (await import('./screens/ScanLoginScreen')).ScanLoginScreen,
};
