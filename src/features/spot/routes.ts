import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/spotOrderScreen': async () => (await import('./screens/OrderRecordsScreen')).OrderRecordsScreen,
  '/spotPreferenceSettings': async () =>
    (await import('./screens/PreferencesScreen')).PreferencesScreen,
};
