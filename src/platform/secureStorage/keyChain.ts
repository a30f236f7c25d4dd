import { shellPlatform } from '../shell';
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
      const failures: unknown[] = [];
      const entries = await Promise.all(
        keys.map(async (key): Promise<[string, string]> => {
          const read = () => SecureStorage.getItem(key);
          const value = await read()
            .catch(read)
            .catch((error) => void failures.push(error));
          return [key, value ?? ''];
        }),
      );
      // Android seals each with a key of its own, and can lose one or all of them for good: the same as
      // not stored. An iPhone that hasn't been unlocked since its start reads none, but still has them.
      const readsNone = failures.length > 0 && failures.length === keys.length;
      if (readsNone && shellPlatform() === 'ios') throw failures[0];
      return entries.filter(([, value]) => value !== '');
    },
    async write(key, value) {
      const { SecureStorage } = await loadPlugin();
      if (value === null) return SecureStorage.removeItem(key);
      await SecureStorage.setItem(key, value).catch(async (error) => {
        if (shellPlatform() === 'ios') throw error;
        // What Android can't read with a spoilt key it can't write with it either: a new one comes only
        // where there is no entry.
        await SecureStorage.removeItem(key);
        await SecureStorage.setItem(key, value);
      });
    },
  };
}
