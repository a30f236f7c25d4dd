/*
 * Maps the withdrawal paths to their screens, each imported only when its loader is called.
 */
import type { FeatureRoutes } from '@/navigation';

/**
 * Shared by both confirmation paths, as one screen handles addresses and payees.
 */
const confirmation = async () => (await import('./screens/ConfirmScreen')).ConfirmScreen;

export const routes: FeatureRoutes = {
  '/dwWithdrawScreen': async () => (await import('./screens/WithdrawScreen')).WithdrawScreen,
  '/dwWithdrawConfirmScreen': confirmation,
  '/dwWithdrawInnerConfirmScreen': confirmation,
  '/dwWithdrawSuccessScreen': async () => (await import('./screens/ResultScreen')).ResultScreen,
};
