/*
 * Maps paths and a record page name to functions that load a screen module with a dynamic import,
 * so importing these tables does not load the screens. Each function awaits its module and returns
 * the component from a named export, which must keep its name.
 */
import type { FeatureRoutes } from '@/navigation';
import type { RecordPages } from '@/views/records';

export const routes: FeatureRoutes = {
  '/futuresCalculatorScreen': async () =>
    (await import('./screens/CalculatorScreen')).CalculatorScreen,
  '/futuresInformationScreen': async () =>
    (await import('./screens/ContractScreen')).ContractScreen,
  '/dwTransactionHistoryScreen': async () =>
    (await import('./screens/TransactionsScreen')).TransactionsScreen,
  '/futures/settings': async () => (await import('./screens/SettingsScreen')).SettingsScreen,
  '/futures/settings/layout': async () => (await import('./screens/LayoutScreen')).LayoutScreen,
  '/futures/settings/confirm': async () =>
    (await import('./screens/ConfirmationSettingsScreen')).ConfirmationSettingsScreen,
};

export const recordPages: RecordPages = {
  futuresOrders: async () => (await import('./screens/FuturesRecords')).FuturesRecords,
};
