import type { FeatureRoutes } from '@/navigation';
import type { RecordPages } from '@/views/records';

export const routes: FeatureRoutes = {
  '/spotPreferenceSettings': async () =>
    (await import('./screens/PreferencesScreen')).PreferencesScreen,
};

export const recordPages: RecordPages = {
  spotOrders: async () => (await import('./screens/OrderRecords')).OrderRecords,
};
