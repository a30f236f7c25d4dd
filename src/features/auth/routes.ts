/*
 * Maps the paths of the sign-in, registration, password reset and account linking pages to
 * functions that load their screens. Each function runs a dynamic import when called, so a
 * screen's module isn't loaded with this table, and then picks the named component out of it.
 */
import type { FeatureRoutes } from '@/navigation';

/**
 * Two paths load `RegisterLinkedScreen`: callers with a confirmed email address push
 * '/authEmailRegisterThirdScreen', the others '/authRegisterThirdScreen'.
 */
export const routes: FeatureRoutes = {
  '/login': async () => (await import('./screens/SignInScreen')).SignInScreen,
  '/authLoginPasswordScreen': async () =>
    (await import('./screens/SignInPasswordScreen')).SignInPasswordScreen,
  '/authRegisterScreen': async () =>
    (await import('./screens/RegistrationScreen')).RegistrationScreen,
  '/resetPassword': async () => (await import('./screens/ResetPasswordScreen')).ResetPasswordScreen,
  '/resetNewPassword': async () => (await import('./screens/NewPasswordScreen')).NewPasswordScreen,
  '/authTelegramLoginHtmlScreen': async () =>
    (await import('./screens/TelegramSignInScreen')).TelegramSignInScreen,
  '/authThirdBindScreen': async () =>
    (await import('./screens/LinkOrRegisterScreen')).LinkOrRegisterScreen,
  '/authLoginThirdScreen': async () =>
    (await import('./screens/LinkAccountScreen')).LinkAccountScreen,
  '/authRegisterThirdScreen': async () =>
    (await import('./screens/RegisterLinkedScreen')).RegisterLinkedScreen,
  '/authEmailRegisterThirdScreen': async () =>
    (await import('./screens/RegisterLinkedScreen')).RegisterLinkedScreen,
};
