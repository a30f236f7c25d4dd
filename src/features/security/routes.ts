import type { FeatureRoutes } from '@/navigation';

const email = async () => (await import('./screens/EmailChangeScreen')).EmailChangeScreen;
const phone = async () => (await import('./screens/PhoneChangeScreen')).PhoneChangeScreen;
const antiPhishing = async () => (await import('./screens/AntiPhishingScreen')).AntiPhishingScreen;

export const routes: FeatureRoutes = {
  '/securityHome': async () => (await import('./screens/SecurityHomeScreen')).SecurityHomeScreen,
  '/passkeyHomeScreen': async () => (await import('./screens/PasskeyHomeScreen')).PasskeyHomeScreen,
  '/dwQrBiometricVerificationScreen': async () =>
    (await import('./screens/ScannedOperationScreen')).ScannedOperationScreen,

  '/emailVerification': async () => (await import('./screens/EmailHomeScreen')).EmailHomeScreen,
  '/emailVerificationBind': email,
  '/emailVerificationUpdate': email,
  '/phoneVerification': async () => (await import('./screens/PhoneHomeScreen')).PhoneHomeScreen,
  '/phoneVerificationBind': phone,
  '/phoneVerificationUpdate': phone,
  '/phoneVerificationClose': async () =>
    (await import('./screens/PhoneCloseScreen')).PhoneCloseScreen,
  '/googleVerification': async () =>
    (await import('./screens/AuthenticatorHomeScreen')).AuthenticatorHomeScreen,
  '/googleVerificationBind': async () =>
    (await import('./screens/AuthenticatorDownloadScreen')).AuthenticatorDownloadScreen,
  '/googleVerificationBindUpdate': async () =>
    (await import('./screens/AuthenticatorKeyScreen')).AuthenticatorKeyScreen,
  '/googleVerificationChange': async () =>
    (await import('./screens/AuthenticatorChangeScreen')).AuthenticatorChangeScreen,
  '/googleVerificationClose': async () =>
    (await import('./screens/AuthenticatorCloseScreen')).AuthenticatorCloseScreen,
  '/passwordUpdateScreen': async () =>
    (await import('./screens/PasswordChangeScreen')).PasswordChangeScreen,
  '/thirdBind': async () => (await import('./screens/LinkedAccountsScreen')).LinkedAccountsScreen,
  '/accountActivity': async () =>
    (await import('./screens/AccountActivityScreen')).AccountActivityScreen,
  '/deactivateAccount': async () =>
    (await import('./screens/DeactivateAccountScreen')).DeactivateAccountScreen,

  '/securityAppLock': async () => (await import('./screens/AppLockScreen')).AppLockScreen,
  '/securityAppLockSelectTime': async () =>
    (await import('./screens/LockTimeScreen')).LockTimeScreen,
  '/securityGesturePwdSet': async () =>
    (await import('./screens/PatternSetScreen')).PatternSetScreen,
  '/securityAppLockVerify': async () => (await import('./screens/LockScreen')).LockScreen,

  '/securityWithdrawalHome': async () =>
    (await import('./screens/QuickWithdrawalScreen')).QuickWithdrawalScreen,
  '/securityWithdrawalSetting': async () =>
    (await import('./screens/QuickWithdrawalLimitScreen')).QuickWithdrawalLimitScreen,
  '/antiFishingCodeSetting': antiPhishing,
  '/antiFishingCodeUpdate': antiPhishing,
};
