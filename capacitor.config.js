import { existsSync, readFileSync } from 'node:fs';

// The shell's tool reads this module's exports as its settings.
const here = (path) => new URL(path, import.meta.url);
if (existsSync(here('.env.local'))) process.loadEnvFile(here('.env.local'));

const { dependencies } = JSON.parse(readFileSync(here('package.json'), 'utf8'));

const packages = Object.keys(dependencies).filter((name) => name.includes('capacitor'));

/** Without its project file the crash reporter would stop the app at every start. */
const pluginsFor = (projectFile) =>
  existsSync(here(projectFile))
    ? packages
    : packages.filter((name) => !name.includes('crashlytics'));

/** The test exchange speaks plain HTTP, which a page served over HTTPS can't reach. */
const isPlain = process.env.VITE_APP_ENV?.trim().toLowerCase() === 'qa';

export const appId = 'com.tembix.app';
export const appName = 'Tembix';
/** Apart from the folder that `npm start` fills with a build for the sandbox. */
export const webDir = '.cache/native-web';
/** Else a debug build writes down each call to native code, and with it the tokens of requests. */
export const loggingBehavior = 'none';
export const server = isPlain ? { androidScheme: 'http', cleartext: true } : {};
export const android = { includePlugins: pluginsFor('native/android/google-services.json') };
export const ios = { includePlugins: pluginsFor('native/ios/GoogleService-Info.plist') };
export const plugins = {
  // The libraries of other services would only make the app larger.
  SocialLogin: { providers: { google: true, apple: false, facebook: false, twitter: false } },
  // The safe-area plug-in keeps the page clear of them; both together would do it twice.
  SystemBars: { insetsHandling: 'disable' },
};
