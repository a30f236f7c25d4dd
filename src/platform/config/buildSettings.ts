/**
 * Settings that are fixed at build time. `.env.example` explains those that each build has to fill
 * in.
 */
export interface BuildSettings {
  readonly env: string;
  readonly channel: string;
  readonly prodDomain: string;
  readonly uatDomain: string;
  readonly qaDomain: string;
  readonly prodDomainList: string;
  readonly uatDomainList: string;
  readonly clientKey: string;
  /**
   * URL of the support chat's server. Without it, or without `clientKey`, users get the feedback
   * page instead.
   */
  readonly supportChatHost: string;
  readonly pushKeyProduction: string;
  readonly pushKeyTest: string;
  readonly attributionKey: string;
  readonly appStoreId: string;
  readonly loginCodeSalt: string;
  readonly googleClientId: string;
  readonly googleIosClientId: string;
  readonly googleSignInPage: string;
  readonly telegramSignInPage: string;
  readonly geetestScript: string;
  readonly turnstileScript: string;
  /**
   * Host of the provider that sells coins for money. Only its pages may use the camera, the
   * microphone and files.
   */
  readonly paymentHost: string;
  /** Host of the identity check that is embedded in the pages of `paymentHost`. */
  readonly identityCheckHost: string;
  /** URL of the exchange's page on a social network. */
  readonly socialPage: string;
}

export const readBuildSettings = (env: Record<string, string | undefined>): BuildSettings => ({
  env: env.VITE_APP_ENV ?? 'prod',
  channel: env.VITE_APP_CHANNEL ?? 'google_play',
  prodDomain: env.VITE_PROD_DOMAIN ?? '',
  uatDomain: env.VITE_UAT_DOMAIN ?? '',
  qaDomain: env.VITE_QA_DOMAIN ?? '',
  prodDomainList: env.VITE_PROD_DOMAIN_LIST ?? '',
  uatDomainList: env.VITE_UAT_DOMAIN_LIST ?? '',
  clientKey: env.VITE_CLIENT_KEY ?? '',
  supportChatHost: env.VITE_SUPPORT_CHAT_HOST ?? '',
  pushKeyProduction: env.VITE_PUSH_KEY_PRODUCTION ?? '',
  pushKeyTest: env.VITE_PUSH_KEY_TEST ?? '',
  attributionKey: env.VITE_ATTRIBUTION_KEY ?? '',
  appStoreId: env.VITE_APP_STORE_ID ?? '',
  loginCodeSalt: env.VITE_LOGIN_CODE_SALT ?? '',
  googleClientId: env.VITE_GOOGLE_CLIENT_ID ?? '',
  googleIosClientId: env.VITE_GOOGLE_IOS_CLIENT_ID ?? '',
  googleSignInPage: env.VITE_GOOGLE_SIGN_IN_PAGE ?? 'https://accounts.google.com/o/oauth2/v2/auth',
  telegramSignInPage: env.VITE_TELEGRAM_SIGN_IN_PAGE ?? 'https://oauth.telegram.org/auth',
  geetestScript: env.VITE_GEETEST_SCRIPT ?? 'https://static.geetest.com/v4/gt4.js',
  turnstileScript:
    env.VITE_TURNSTILE_SCRIPT ??
    'https://challenges.cloudflare.com/turnstile/v0/api.js?render=explicit',
  paymentHost: env.VITE_PAYMENT_HOST ?? '',
  identityCheckHost: env.VITE_IDENTITY_CHECK_HOST ?? '',
  socialPage: env.VITE_SOCIAL_PAGE ?? '',
});

export const buildSettings = readBuildSettings(import.meta.env ?? {});
