import type { FeatureRoutes } from '@/navigation';

const details = () => import('./screens/PaymentDetailScreens');

export const routes: FeatureRoutes = {
  '/dwRecordsScreen': async () => (await import('./screens/PaymentsScreen')).PaymentsScreen,
  '/dwDepositRecordDetailScreen': async () => (await details()).DepositDetailScreen,
  '/dwRecordDetailScreen': async () => (await details()).WithdrawalDetailScreen,
};
