import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/kycHome': async () => (await import('./screens/IdentityScreen')).IdentityScreen,
  '/kyc1InformationFill': async () =>
    (await import('./screens/IdentityDataScreen')).IdentityDataScreen,
  '/kyc1IdPhotoFill': async () => (await import('./screens/PhotosScreen')).PhotosScreen,
};
