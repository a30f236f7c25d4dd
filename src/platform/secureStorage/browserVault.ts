import { withinTime } from '@/lib/withinTime';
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

export function sealedVault(name: string) {
  const open = keptDatabase(name, [ENTRIES, KEYS]);

  return {
    open,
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
    async write(name: string, value: string | null) {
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

export type SealedVault = ReturnType<typeof sealedVault>;

/** Set as long as the spare one holds something. */
export const SPARE_IN_USE = 'tembix-spare-vault';

const PATIENCE_MS = 1_000;

/** False while nobody knows. A database that can't be opened says so. */
export const isAnswered = (asked: Promise<unknown>, patience = PATIENCE_MS) =>
  withinTime(
    asked.then(
      () => true,
      () => true,
    ),
    patience,
  ).catch(() => false);

/**
 * After a page that was left while it was making its database, Safari can keep that one shut for as long
 * as it runs. Another one then takes its place.
 */
export function browserVault(): SecureBackend {
  const usual = sealedVault('tembix-vault');
  const choose = async () =>
    (await isAnswered(usual.open())) && !localStorage.getItem(SPARE_IN_USE)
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
