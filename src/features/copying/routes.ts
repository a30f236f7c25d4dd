import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/futuresCopyTradingMainScreen': async () =>
    (await import('./screens/CopyTradingScreen')).CopyTradingScreen,
  '/futuresCopyTraderHomeScreen': async () => (await import('./screens/LeaderScreen')).LeaderScreen,
  '/futuresCopierEditCopyScreen': async () => (await import('./screens/FollowScreen')).FollowScreen,
  '/futuresCopierCurrentCopyDetailsScreen': async () =>
    (await import('./screens/CurrentCopyScreen')).CurrentCopyScreen,
  '/futuresCopierHistoryCopyDetailsScreen': async () =>
    (await import('./screens/HistoryCopyScreen')).HistoryCopyScreen,
};
