import type { FeatureRoutes } from '@/navigation';

const payee = () => import('./screens/PayeeScreens');

export const routes: FeatureRoutes = {
  '/dwAddressListScreen': async () =>
    (await import('./screens/AddressBookScreen')).AddressBookScreen,
  '/dwAddAddressScreen': async () => (await import('./screens/AddressScreen')).AddressScreen,
  '/dwAddInnerAddressScreen': async () => (await payee()).PayeeScreen,
  '/dwEditRecentWithdrawScreen': async () => (await payee()).RecentPayeeScreen,
};
