import type { SecureBackend } from './SecureStore';

const loadPlugin = () => import('@aparajita/capacitor-secure-storage');

/** The phone's own: the key chain of iOS, the key store of Android. It never leaves the device. */
export function keyChain(): SecureBackend {
  return {
    async load() {
      const { KeychainAccess, SecureStorage } = await loadPlugin();
      await SecureStorage.setSynchronize(false);
      await SecureStorage.setDefaultKeychainAccess(KeychainAccess.afterFirstUnlockThisDeviceOnly);
      const keys = await SecureStorage.keys();
      const entries = await Promise.all(
        keys.map(async (key): Promise<[string, string]> => {
          return [key, (await SecureStorage.getItem(key)) ?? ''];
        }),
      );
      return entries.filter(([, value]) => value !== '');
    },
    async write(key, value) {
      const { SecureStorage } = await loadPlugin();
      if (value === null) await SecureStorage.removeItem(key);
      else await SecureStorage.setItem(key, value);
    },
  };
}
