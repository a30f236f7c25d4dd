import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/spotPreferenceSettings': async () =>
    (await import('./screens/PreferencesScreen')).PreferencesScreen,
};
