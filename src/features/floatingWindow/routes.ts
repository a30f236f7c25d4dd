/*
 * Maps two paths to their screens, whose modules are imported only on demand.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/overlayWindowSettings': async () =>
    (await import('./screens/WindowSettingsScreen')).WindowSettingsScreen,
  '/overlayWindowSymbols': async () =>
    (await import('./screens/AddSymbolsScreen')).AddSymbolsScreen,
};
