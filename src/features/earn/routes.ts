import type { FeatureRoutes } from '@/navigation';
import type { AssetsTabPages } from '@/views/assets';

export const routes: FeatureRoutes = {
  '/earnHomeScreen': async () => (await import('./screens/HomeScreen')).HomeScreen,
  '/earnFaqScreen': async () => (await import('./screens/FaqScreen')).FaqScreen,
  '/earnCalculatorScreen': async () =>
    (await import('./screens/CalculatorScreen')).CalculatorScreen,
  '/earnSubscribeScreen': async () => (await import('./screens/SubscribeScreen')).SubscribeScreen,
  '/earnSubscribeResultScreen': async () =>
    (await import('./screens/SubscribeResultScreen')).SubscribeResultScreen,
  '/earnPositionDetailScreen': async () =>
    (await import('./screens/PositionScreen')).PositionScreen,
  '/earnPositionProductDetailScreen': async () =>
    (await import('./screens/ProductScreen')).ProductScreen,
  '/earnPositionRedeemScreen': async () => (await import('./screens/RedeemScreen')).RedeemScreen,
  '/earnRedeemResultScreen': async () =>
    (await import('./screens/RedeemResultScreen')).RedeemResultScreen,
  '/earnRedeemManageScreen': async () =>
    (await import('./screens/RedeemSeveralScreen')).RedeemSeveralScreen,
  '/earnAutoSubscribeManageScreen': async () =>
    (await import('./screens/AutoSubscribeScreen')).AutoSubscribeScreen,
};

export const assetsTabPages = {
  earn: async () => (await import('./account/EarnPage')).EarnPage,
} satisfies Partial<AssetsTabPages>;
