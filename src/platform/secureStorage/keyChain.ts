import { shellPlatform } from '../shell';
import type { SecureBackend } from './SecureStore';

const loadPlugin = () => import('@aparajita/capacitor-secure-storage');

/**
 * Uses the phone's own storage: the key chain on iOS, the key store on Android. Entries never leave
 * the device.
 */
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
      // Android encrypts each entry with its own key, and can lose some or all keys for good: such
      // entries count as missing. An iPhone that hasn't been unlocked since it was started can't
      // read any entry, but still has them all.
      const hasReadNone = failures.length > 0 && failures.length === keys.length;
      if (hasReadNone && shellPlatform() === 'ios') throw failures[0];
      return entries.filter(([, value]) => value !== '');
    },
    async write(key, value) {
      const { SecureStorage } = await loadPlugin();
      if (value === null) return SecureStorage.removeItem(key);
      await SecureStorage.setItem(key, value).catch(async (error) => {
        if (shellPlatform() === 'ios') throw error;
        // Android can't overwrite an entry whose key is damaged. It creates a new key only after
        // the entry was removed.
        await SecureStorage.removeItem(key);
        await SecureStorage.setItem(key, value);
      });
    },
  };
}
