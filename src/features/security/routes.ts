import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/passkeyHomeScreen': async () => (await import('./screens/PasskeyHomeScreen')).PasskeyHomeScreen,
  '/dwQrBiometricVerificationScreen': async () =>
    (await import('./screens/ScannedOperationScreen')).ScannedOperationScreen,
};
