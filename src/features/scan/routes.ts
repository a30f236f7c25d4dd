import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/dwScanAddressQRCode': async () => (await import('./screens/ScanScreen')).ScanScreen,
};
