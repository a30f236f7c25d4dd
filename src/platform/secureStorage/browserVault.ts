import { done, inStore, keptDatabase } from '../storage/openDatabase';
import type { SecureBackend } from './SecureStore';

const ENTRIES = 'entries';
const KEYS = 'keys';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** A request can succeed and its change still be lost, if the page goes before that. */
const kept = (transaction: IDBTransaction) =>
  new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });

/** The key can't be exported: a copy of the files alone opens nothing. */
async function vaultKey(database: IDBDatabase): Promise<CryptoKey> {
  const found = await done<CryptoKey | undefined>(
    database.transaction(KEYS).objectStore(KEYS).get('vault'),
  );
  if (found) return found;
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // Two tabs may start at once: the key stored first is the one that both use.
  const keys = database.transaction(KEYS, 'readwrite').objectStore(KEYS);
  const stored = await done<CryptoKey | undefined>(keys.get('vault'));
  if (stored) return stored;
  await done(keys.add(key, 'vault'));
  return key;
}

async function seal(key: CryptoKey, value: string): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const plain = new TextEncoder().encode(value);
  return { iv, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, plain) };
}

export function browserVault(): SecureBackend {
  const open = keptDatabase('tembix-vault', [ENTRIES, KEYS]);

  return {
    async load() {
      const database = await open();
      const key = await vaultKey(database);
      const [names, sealed] = await inStore(database, ENTRIES, 'readonly', (entries) =>
        Promise.all([done(entries.getAllKeys()), done<Sealed[]>(entries.getAll())]),
      );
      const entries = await Promise.all(
        sealed.map(async ({ iv, data }, i): Promise<[string, string] | null> => {
          try {
            const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data);
            return [String(names[i]), new TextDecoder().decode(plain)];
          } catch {
            return null; // sealed with a key that is gone: the same as not stored
          }
        }),
      );
      return entries.filter((entry) => entry !== null);
    },
    async write(name, value) {
      const database = await open();
      const sealed = value === null ? null : await seal(await vaultKey(database), value);
      await inStore(database, ENTRIES, 'readwrite', (entries) => {
        if (sealed) entries.put(sealed, name);
        else entries.delete(name);
        return kept(entries.transaction);
      });
    },
  };
}
