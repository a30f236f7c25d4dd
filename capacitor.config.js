import { existsSync, readFileSync } from 'node:fs';

// Capacitor's command line tool reads the exports of this module as its configuration.
const here = (path) => new URL(path, import.meta.url);
if (existsSync(here('.env.local'))) process.loadEnvFile(here('.env.local'));

const { dependencies } = JSON.parse(readFileSync(here('package.json'), 'utf8'));

const pluginPackages = Object.keys(dependencies).filter((name) => name.includes('capacitor'));

/**
 * Leaves out the crash reporter if its project file is missing. Otherwise it would crash the app at
 * every start.
 */
const pluginsFor = (projectFile) =>
  existsSync(here(projectFile))
    ? pluginPackages
    : pluginPackages.filter((name) => !name.includes('crashlytics'));

/** The test exchange uses plain HTTP, which a page served over HTTPS can't request. */
const usesPlainHttp = process.env.VITE_APP_ENV?.trim().toLowerCase() === 'qa';

export const appId = 'com.tembix.app';
export const appName = 'Tembix';
/** Separate from the folder that `npm start` fills with a build for the sandbox. */
export const webDir = '.cache/native-web';
/** Otherwise debug builds log every call to native code, including the tokens in requests. */
export const loggingBehavior = 'none';
export const server = usesPlainHttp ? { androidScheme: 'http', cleartext: true } : {};
export const android = { includePlugins: pluginsFor('native/android/google-services.json') };
export const ios = { includePlugins: pluginsFor('native/ios/GoogleService-Info.plist') };
export const plugins = {
  // The SDKs of the other sign-in services would only make the app larger.
  SocialLogin: { providers: { google: true, apple: false, facebook: false, twitter: false } },
  // The safe-area plug-in already adds the insets. With both, they would be applied twice.
  SystemBars: { insetsHandling: 'disable' },
};
