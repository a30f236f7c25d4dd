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
      // Android seals each with a key of its own and can lose one, also the only one there is: the same
      // as not stored. Where none of several can be read, it is the store that fails.
      if (failures.length > 1 && failures.length === keys.length) throw failures[0];
      return entries.filter(([, value]) => value !== '');
    },
    async write(key, value) {
      const { SecureStorage } = await loadPlugin();
      if (value === null) await SecureStorage.removeItem(key);
      else await SecureStorage.setItem(key, value);
    },
  };
}
