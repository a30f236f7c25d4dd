import type { FeatureRoutes } from '@/navigation';
import type { RecordPages } from '@/views/records';

const coinFilter = () => import('./screens/CoinFilterScreen');
const records = () => import('./screens/RecordsScreen');

export const routes: FeatureRoutes = {
  '/assetTradeSummaryScreen': async () => (await import('./screens/ProfitScreen')).ProfitScreen,
  '/assetsSpotDetails': async () => (await import('./screens/SpotCoinScreen')).SpotCoinScreen,
  '/assetsFutureDetails': async () =>
    (await import('./screens/FuturesCoinScreen')).FuturesCoinScreen,
  '/assetsTransactionDetail': async () => (await import('@/views/records')).TransactionPage,
  '/assetsTransaction': async () => (await records()).TransactionsScreen,
  '/buyCryptoOrderList': async () => (await records()).C2cOrdersScreen,
  '/dwFilterSearchScreen': async () => (await coinFilter()).SpotCoinFilterScreen,
  '/dwFuturesFilterSearchScreen': async () => (await coinFilter()).FuturesCoinFilterScreen,
  '/futures/history': async () => (await records()).FuturesOrdersScreen,
  '/spotOrderScreen': async () => (await records()).SpotOrdersScreen,
};

export const recordPages: RecordPages = {
  spotTransactions: async () => (await import('./records/SpotTransactions')).SpotTransactions,
  earnTransactions: async () => (await import('./records/EarnTransactions')).EarnTransactions,
  futuresTransactions: async () =>
    (await import('./records/FuturesTransactions')).FuturesTransactions,
};
