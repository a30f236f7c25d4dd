import { withTimeout } from '@/lib/withTimeout';
import { done, lazyDatabase, runTransaction } from '../storage/openDatabase';
import type { SecureBackend } from './SecureStore';

const ENTRIES = 'entries';
const KEYS = 'keys';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/**
 * Resolves when the change is saved. A successful request isn't enough: the change is lost if the
 * page closes before the transaction is complete.
 */
const kept = (transaction: IDBTransaction) =>
  new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });

/**
 * Returns the encryption key. It can't be exported, so a copy of the database files alone is
 * useless.
 */
async function vaultKey(database: IDBDatabase): Promise<CryptoKey> {
  const found = await done<CryptoKey | undefined>(
    database.transaction(KEYS).objectStore(KEYS).get('vault'),
  );
  if (found) return found;
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // Two tabs may start at the same time. Both must use the key that was stored first.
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

export function encryptedVault(name: string) {
  const open = lazyDatabase(name, [ENTRIES, KEYS]);

  return {
    open,
    async load() {
      const database = await open();
      const key = await vaultKey(database);
      const [names, sealed] = await runTransaction(database, ENTRIES, 'readonly', (entries) =>
        Promise.all([done(entries.getAllKeys()), done<Sealed[]>(entries.getAll())]),
      );
      const entries = await Promise.all(
        sealed.map(async ({ iv, data }, i): Promise<[string, string] | null> => {
          try {
            const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data);
            return [String(names[i]), new TextDecoder().decode(plain)];
          } catch {
            return null; // encrypted with a key that is lost: counts as missing
          }
        }),
      );
      return entries.filter((entry) => entry !== null);
    },
    async write(name: string, value: string | null) {
      const database = await open();
      const sealed = value === null ? null : await seal(await vaultKey(database), value);
      await runTransaction(database, ENTRIES, 'readwrite', (entries) => {
        if (sealed) entries.put(sealed, name);
        else entries.delete(name);
        return kept(entries.transaction);
      });
    },
  };
}

export type EncryptedVault = ReturnType<typeof encryptedVault>;

/** Local storage key that is set while the spare vault contains entries. */
export const SPARE_IN_USE = 'tembix-spare-vault';

const PATIENCE_MS = 1_000;

/** Returns whether a request has finished in time, successfully or not. */
export const isSettledInTime = (asked: Promise<unknown>, patience = PATIENCE_MS) =>
  withTimeout(
    asked.then(
      () => true,
      () => true,
    ),
    patience,
  ).catch(() => false);

/**
 * If a page is closed while it creates its database, Safari can block that database until the
 * browser is restarted. A spare one replaces it until then.
 */
export function browserVault(): SecureBackend {
  const usual = encryptedVault('tembix-vault');
  const choose = async () =>
    (await isSettledInTime(usual.open())) && !localStorage.getItem(SPARE_IN_USE)
      ? usual
      : (await import('./spareVault')).chooseVault(usual);
  let chosen: Promise<SecureBackend> | undefined;
  const vault = () => {
    chosen ??= choose();
    return chosen;
  };
  return {
    load: async () => (await vault()).load(),
    write: async (name, value) => (await vault()).write(name, value),
  };
}
