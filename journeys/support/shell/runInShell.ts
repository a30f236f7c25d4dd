import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { type NativeCall, NativeSide } from './NativeSide';
import { type DeleteSiteData, type Plugins, phonePlugins, type VisitPage } from './phonePlugins';

const BRIDGE = readFileSync(
  'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js',
  'utf8',
);

const pluginHeadersOf = (plugins: Plugins) =>
  Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
      { name: 'addListener' },
      { name: 'removeListener' },
    ],
  }));

/** Returns the script that an Android shell adds to each page of the app, also in frames. */
const bridgeScript = (plugins: Plugins, origin: string) => `
  if (location.origin === ${JSON.stringify(origin)}) {
    androidBridge = { postMessage: (text) => postToPhone(text) };
    Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} };
    WEBVIEW_SERVER_URL = location.origin;
    ${BRIDGE}
    Capacitor.PluginHeaders = ${JSON.stringify(pluginHeadersOf(plugins))};
    postToPhone('');
  }`;

/** Runs in the page. Passes messages from the native side to the bridge. */
function deliverMessages(messages: readonly string[]) {
  const { androidBridge } = window as unknown as { androidBridge?: Window };
  for (const data of messages) androidBridge?.onmessage?.({ data } as MessageEvent);
}

/** Opens the page in a new window. On a phone, it would lie over the app. */
const visitFrom =
  (app: Page): VisitPage =>
  async (url, endsAt) => {
    const opened = app.waitForEvent('popup');
    await app.evaluate((pageUrl) => void open(pageUrl), url);
    const page = await opened;
    await page.waitForURL(({ href }) => href.startsWith(endsAt));
    const end = page.url();
    await page.close();
    return end;
  };

const deleteSiteDataFrom =
  (app: Page): DeleteSiteData =>
  async (url, keepsCookies) => {
    const browser = await app.context().newCDPSession(app);
    await browser.send('Storage.clearDataForOrigin', {
      origin: new URL(url).origin,
      storageTypes: keepsCookies ? 'local_storage,indexeddb' : 'local_storage,indexeddb,cookies',
    });
    await browser.detach();
    return true;
  };

/**
 * Makes a page run as if in the shell of an Android phone. The bridge is the shell's own script;
 * this process replaces the native code.
 */
export async function runInShell(page: Page, origin: string) {
  // Ignore errors: a page that is being closed can't receive messages.
  const phone = new NativeSide(
    (messages) => page.evaluate(deliverMessages, messages).catch(() => {}),
    (notify) => phonePlugins(notify, visitFrom(page), deleteSiteDataFrom(page), origin),
  );
  await page.exposeBinding('postToPhone', ({ frame }, text: string) => {
    // Pages in frames have the bridge too, but the native side doesn't respond to them.
    if (frame !== page.mainFrame()) return;
    // `bridgeScript` sends an empty text when a page starts.
    if (text) void phone.call(JSON.parse(text) as NativeCall);
    else phone.beginPage();
  });
  await page.addInitScript(bridgeScript(phone.plugins, origin));
}
