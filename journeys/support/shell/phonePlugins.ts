import { nativeRequests } from '@/platform/testing/nativeRequests';
import { nativeSockets } from '@/platform/testing/nativeSockets';

/** The native methods of each plug-in, which answer with an object or fail. */
export type Plugins = Readonly<
  Record<string, Readonly<Record<string, (options: never) => unknown>>>
>;

export type Notify = (plugin: string, event: string, data: object) => void;

const nothing = () => ({});

/** The key store of a phone that has none yet. */
function secureStorage() {
  const entries = new Map<string, string>();
  return {
    setSynchronizeKeychain: nothing,
    internalGetItem: ({ prefixedKey }: { prefixedKey: string }) => ({
      data: entries.get(prefixedKey) ?? null,
    }),
    internalSetItem: ({ prefixedKey, data }: { prefixedKey: string; data: string }) =>
      void entries.set(prefixedKey, data),
    internalRemoveItem: ({ prefixedKey }: { prefixedKey: string }) => ({
      success: entries.delete(prefixedKey),
    }),
    getPrefixedKeys: ({ prefix }: { prefix: string }) => ({
      keys: [...entries.keys()].filter((key) => key.startsWith(prefix)),
    }),
  };
}

/** Our own native code, as far as a phone has it without the libraries of others. */
function shellChannels(notify: Notify) {
  const tellOn = (channel: string) => (method: string, args: object) =>
    notify('ShellChannels', channel, { id: '', method, args });
  const channels: Record<string, (method: string, args: never) => unknown> = {
    'com.raduvaza.request': nativeRequests(tellOn('com.raduvaza.request')).call,
    'com.raduvaza.stream_socket': nativeSockets(tellOn('com.raduvaza.stream_socket')).call,
    decimal_separation: () => ({ decimalSeparator: '.', groupingSeparator: ',' }),
    vpn_detector: () => false,
  };
  return {
    invoke({ channel, method, args }: { channel: string; method: string; args: never }) {
      const handler = channels[channel];
      if (!handler) throw new Error('No such channel');
      return { value: handler(method, args) ?? null };
    },
    answer: nothing,
  };
}

/** What the app needs of an Android phone. */
export const phonePlugins = (notify: Notify): Plugins => ({
  App: { exitApp: nothing, getLaunchUrl: nothing },
  AppLauncher: { canOpenUrl: () => ({ value: false }), openUrl: () => ({ completed: false }) },
  AppShortcuts: { set: nothing },
  Device: {
    getInfo: () => ({ osVersion: '14', manufacturer: 'Sandbox', model: 'Phone' }),
    getId: () => ({ identifier: '5f1c0d2e9b7a4836' }),
  },
  Haptics: { vibrate: nothing, impact: nothing },
  Network: { getStatus: () => ({ connected: true, connectionType: 'wifi' }) },
  SafeArea: { setSystemBarsStyle: nothing },
  ScreenOrientation: { lock: nothing },
  SecureStorage: secureStorage(),
  ShellChannels: shellChannels(notify),
});
