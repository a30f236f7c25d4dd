import { withTimeout } from '@/lib/withTimeout';
import { lazyDatabase, requestResult, runTransaction } from '../storage/openDatabase';
import type { SecureBackend } from './SecureStore';

const ENTRIES = 'entries';
const KEYS = 'keys';

interface EncryptedEntry {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/**
 * Resolves when the change is saved. A successful request isn't enough: the change is lost if the
 * page closes before the transaction is complete.
 */
const transactionComplete = (transaction: IDBTransaction) =>
  new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });

/**
 * Returns the encryption key. It can't be exported, so a copy of the database files alone is
 * useless.
 */
async function vaultKey(database: IDBDatabase): Promise<CryptoKey> {
  const found = await requestResult<CryptoKey | undefined>(
    database.transaction(KEYS).objectStore(KEYS).get('vault'),
  );
  if (found) return found;
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // Two tabs may start at the same time. Both must use the key that was stored first.
  const keys = database.transaction(KEYS, 'readwrite').objectStore(KEYS);
  const stored = await requestResult<CryptoKey | undefined>(keys.get('vault'));
  if (stored) return stored;
  await requestResult(keys.add(key, 'vault'));
  return key;
}

async function encryptEntry(key: CryptoKey, value: string): Promise<EncryptedEntry> {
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
      const [names, encrypted] = await runTransaction(database, ENTRIES, 'readonly', (entries) =>
        Promise.all([
          requestResult(entries.getAllKeys()),
          requestResult<EncryptedEntry[]>(entries.getAll()),
        ]),
      );
      const entries = await Promise.all(
        encrypted.map(async ({ iv, data }, i): Promise<[string, string] | null> => {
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
      const encrypted = value === null ? null : await encryptEntry(await vaultKey(database), value);
      await runTransaction(database, ENTRIES, 'readwrite', (entries) => {
        if (encrypted) entries.put(encrypted, name);
        else entries.delete(name);
        return transactionComplete(entries.transaction);
      });
    },
  };
}

export type EncryptedVault = ReturnType<typeof encryptedVault>;

/** Local storage key that is set while the spare vault contains entries. */
export const SPARE_IN_USE = 'tembix-spare-vault';

const TIMEOUT_MS = 1_000;

/** Returns whether a request has finished in time, successfully or not. */
export const isSettledInTime = (request: Promise<unknown>, timeoutMs = TIMEOUT_MS) =>
  withTimeout(
    request.then(
      () => true,
      () => true,
    ),
    timeoutMs,
  ).catch(() => false);

/**
 * If a page is closed while it creates its database, Safari can block that database until the
 * browser is restarted. A spare one replaces it until then.
 */
export function browserVault(): SecureBackend {
  const mainVault = encryptedVault('tembix-vault');
  const selectVault = async () =>
    (await isSettledInTime(mainVault.open())) && !localStorage.getItem(SPARE_IN_USE)
      ? mainVault
      : (await import('./spareVault')).chooseVault(mainVault);
  let selectedVault: Promise<SecureBackend> | undefined;
  const vault = () => {
    selectedVault ??= selectVault();
    return selectedVault;
  };
  return {
    load: async () => (await vault()).load(),
    write: async (name, value) => (await vault()).write(name, value),
  };
}
