import { nativeRequests } from '@/platform/testing/nativeRequests';
import { nativeSockets } from '@/platform/testing/nativeSockets';

/** Native methods by plug-in. They return an object or throw. */
export type Plugins = Readonly<
  Record<string, Readonly<Record<string, (options: never) => unknown>>>
>;

/**
 * Shows a page over the app until it navigates to a URL that starts with `endsAt`. Returns that
 * URL.
 */
export type VisitPage = (url: string, endsAt: string) => Promise<string>;

/** Deletes the data that the site of a URL has stored. Returns whether that succeeded. */
export type DeleteSiteData = (url: string, keepsCookies: boolean) => Promise<boolean>;

export type Notify = (plugin: string, event: string, data: object) => void;

const WEB_PAGES_CHANNEL = 'com.tembix/secure_webview_bridge';

const returnNothing = () => ({});

/** Secure storage of a new phone, which is still empty. */
function secureStorage() {
  const entries = new Map<string, string>();
  return {
    setSynchronizeKeychain: returnNothing,
    internalGetItem: ({ prefixedKey }: { prefixedKey: string }) => ({
      data: entries.get(prefixedKey) ?? null,
    }),
    internalSetItem: ({ prefixedKey, data }: { prefixedKey: string; data: string }) =>
      void entries.set(prefixedKey, data),
    internalRemoveItem: ({ prefixedKey }: { prefixedKey: string }) => ({
      success: entries.delete(prefixedKey),
    }),
    internalGetPrefixedKeys: ({ prefix }: { prefix: string }) => ({
      keys: [...entries.keys()].filter((key) => key.startsWith(prefix)),
    }),
  };
}

interface WebPageCall {
  readonly viewId: number;
  readonly url: string;
  readonly visit?: { readonly endsAt: string };
  readonly keepsCookies?: boolean;
}

/**
 * Handles calls for web pages. Supports only pages of other services that lead back to the app, not
 * the exchange's own pages.
 */
function webPages(
  visit: VisitPage,
  deleteSiteData: DeleteSiteData,
  notifyPage: (event: string, args: object) => void,
) {
  const endUrls = new Map<number, string>();
  return (method: string, call: WebPageCall) => {
    const { viewId, url, keepsCookies = false } = call;
    if (method === 'deleteSiteData') return deleteSiteData(url, keepsCookies);
    if (method === 'open' && call.visit) endUrls.set(viewId, call.visit.endsAt);
    const endsAt = endUrls.get(viewId);
    if (method !== 'load' || !endsAt) return;
    // Ignore errors: the page may still be open when the journey ends.
    visit(url, endsAt).then(
      (end) => notifyPage('ended', { viewId, document: 1, url: end }),
      () => {},
    );
  };
}

/** Signs in on a page of the sandbox, which replaces the phone's Google service. */
const googleSignIn = (visit: VisitPage, origin: string) => ({
  initialize: returnNothing,
  async login() {
    const endsAt = `${origin}/google`;
    const page = new URL('/outside/google', origin.replace('//', '//api.'));
    page.search = `${new URLSearchParams({ client_id: 'sandbox', redirect_uri: endsAt })}`;
    const { hash } = new URL(await visit(page.href, endsAt));
    const idToken = new URLSearchParams(hash.slice(1)).get('id_token');
    return { provider: 'google', result: { idToken } };
  },
});

/** Channels of the app's own native code, without those that need other vendors' libraries. */
function shellChannels(notify: Notify, visit: VisitPage, deleteSiteData: DeleteSiteData) {
  const notifierFor = (channel: string) => (method: string, args: object) =>
    notify('ShellChannels', channel, { id: '', method, args });
  const channels: Record<string, (method: string, args: never) => unknown> = {
    'com.raduvaza.request': nativeRequests(notifierFor('com.raduvaza.request')).call,
    'com.raduvaza.stream_socket': nativeSockets(notifierFor('com.raduvaza.stream_socket')).call,
    [WEB_PAGES_CHANNEL]: webPages(visit, deleteSiteData, notifierFor(WEB_PAGES_CHANNEL)),
    decimal_separation: () => ({ decimalSeparator: '.', groupingSeparator: ',' }),
    phone_start: () => 0,
    vpn_detector: () => false,
  };
  return {
    async invoke({ channel, method, args }: { channel: string; method: string; args: never }) {
      const handler = channels[channel];
      if (!handler) throw new Error('No such channel');
      return { value: (await handler(method, args)) ?? null };
    },
    answer: returnNothing,
  };
}

/** Returns the plug-ins of an Android phone that the app needs. */
export const phonePlugins = (
  notify: Notify,
  visit: VisitPage,
  deleteSiteData: DeleteSiteData,
  origin: string,
): Plugins => ({
  App: { exitApp: returnNothing, getLaunchUrl: returnNothing },
  AppLauncher: { canOpenUrl: () => ({ value: false }), openUrl: () => ({ completed: false }) },
  AppShortcuts: { set: returnNothing },
  Device: {
    getInfo: () => ({ osVersion: '14', manufacturer: 'Sandbox', model: 'Phone' }),
    getId: () => ({ identifier: '5f1c0d2e9b7a4836' }),
  },
  Haptics: { vibrate: returnNothing, impact: returnNothing },
  Network: { getStatus: () => ({ connected: true, connectionType: 'wifi' }) },
  SafeArea: { setSystemBarsStyle: returnNothing },
  ScreenOrientation: { lock: returnNothing },
  SecureStorage: secureStorage(),
  ShellChannels: shellChannels(notify, visit, deleteSiteData),
  SocialLogin: googleSignIn(visit, origin),
});
