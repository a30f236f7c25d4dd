import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/quickEntry': async () => (await import('./screens/QuickEntriesScreen')).QuickEntriesScreen,
  '/quickEntryEdit': async () =>
    (await import('./screens/QuickEntryEditScreen')).QuickEntryEditScreen,
};
