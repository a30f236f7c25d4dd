/*
 * Maps the paths of the copy trading pages to loaders, so that the code of a screen is fetched
 * only when its loader is called. Each loader awaits a dynamic import and returns the component
 * itself, not the module around it.
 */
import type { FeatureRoutes } from '@/navigation';
import type { AssetsTabPages } from '@/views/assets';

export const routes: FeatureRoutes = {
  '/futuresCopyTradingMainScreen': async () =>
    (await import('./screens/CopyTradingScreen')).CopyTradingScreen,
  '/futuresCopyTraderHomeScreen': async () =>
    (await import('./leaders/screens/LeaderScreen')).LeaderScreen,
  '/futuresCopierEditCopyScreen': async () =>
    (await import('./copies/screens/CopyFormScreen')).CopyFormScreen,
  '/futuresCopierCurrentCopyDetailsScreen': async () =>
    (await import('./copies/screens/CurrentCopyScreen')).CurrentCopyScreen,
  '/futuresCopierHistoryCopyDetailsScreen': async () =>
    (await import('./copies/screens/HistoryCopyScreen')).HistoryCopyScreen,
  '/futuresCopyApplyTraderStep1': async () =>
    (await import('./leading/screens/ApplyAssetsScreen')).ApplyAssetsScreen,
  '/futuresCopyApplyTraderStep2': async () =>
    (await import('./leading/screens/ApplyProfileScreen')).ApplyProfileScreen,
  '/futuresCopyTraderSetting': async () =>
    (await import('./leading/screens/LeadSettingsScreen')).LeadSettingsScreen,
  '/futuresCopyEditPersonalInfo': async () =>
    (await import('./leading/screens/EditProfileScreen')).EditProfileScreen,
};

/**
 * `satisfies` checks the object against `Partial<AssetsTabPages>` but keeps its exact type, so
 * importers see `copying` as present instead of possibly undefined.
 */
export const assetsTabPages = {
  copying: async () => (await import('./CopyAssetsPage')).CopyAssetsPage,
} satisfies Partial<AssetsTabPages>;
