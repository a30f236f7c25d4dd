/*
 * Maps the paths of the card feature to functions that load their screens. Each function imports
 * its module when it is called and resolves to the component itself, so the code of a screen isn't
 * needed before someone opens it. `assetsTabPages` does the same for the cards tab of the assets
 * page.
 */
import type { FeatureRoutes } from '@/navigation';
import type { AssetsTabPages } from '@/views/assets';

/**
 * Two paths take different exports from this module. Repeated imports give the same module
 * instance, so sharing the loader costs nothing.
 */
const application = () => import('./screens/ApplicationScreens');
const home = async () => (await import('./screens/HomeScreen')).HomeScreen;
const records = () => import('./screens/RecordScreens');
const recordDetails = () => import('./screens/RecordDetailScreens');

export const routes: FeatureRoutes = {
  '/zIzavScreen': home,
  '/zIzavHomePage': home,
  '/zIzavShopScreen': async () => (await import('./screens/ShopScreen')).ShopScreen,
  '/zIzavB2bApplyScreen': async () => (await application()).BusinessApplicationScreen,
  '/zIzavB2cApplyScreen': async () => (await application()).PersonalApplicationScreen,
  '/zIzavApplyScreen': async () =>
    (await import('./screens/SinglePageApplicationScreen')).SinglePageApplicationScreen,
  '/zIzavDetailsScreen': async () => (await import('./screens/DetailsScreen')).DetailsScreen,
  '/zIzavRechargeScreen': async () => (await import('./screens/TopUpScreen')).TopUpScreen,
  '/zIzavStatementScreen': async () => (await import('./screens/StatementScreen')).StatementScreen,
  '/zIzavRecordListScreen': async () => (await records()).CardRecordsScreen,
  '/zIzavRechargeRecordsListScreen': async () => (await records()).TopUpRecordsScreen,
  '/zIzavConsumeRecordDetailsScreen': async () => (await recordDetails()).PaymentRecordScreen,
  '/zIzavRechargeRecordDetailsScreen': async () => (await recordDetails()).TopUpRecordScreen,
  '/zIzavScenesDetailsScreen': async () =>
    (await import('./screens/CardUsageScreen')).CardUsageScreen,
};

/**
 * `satisfies` checks the entry against `AssetsTabPages` but keeps the exact type, so importers see
 * `cards` as present and not as optional.
 */
export const assetsTabPages = {
  cards: async () => (await import('./home/CardHome')).CardHome,
} satisfies Partial<AssetsTabPages>;
