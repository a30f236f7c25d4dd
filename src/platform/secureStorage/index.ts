import { withinTime } from '@/lib/withinTime';
import { errorText, log } from '../log';
import { isNativeShell } from '../shell';
import { browserVault } from './browserVault';
import { type SecureBackend, SecureStore } from './SecureStore';

export type { SecureBackend, SecureStore };

let store: SecureStore | null = null;
let tellOpen = () => {};

/** For what may begin before start-up has opened the store. */
export const secureStoreOpen = new Promise<void>((resolve) => {
  tellOpen = resolve;
});

let tellLate = (_late: SecureStore) => {};

/** The device's store, when it has answered after all, too late for this start. */
export const lateSecureStore = new Promise<SecureStore>((resolve) => {
  tellLate = resolve;
});

/** Forgets everything with the process. */
export function memoryVault(initial: Record<string, string> = {}): SecureBackend {
  const entries = new Map(Object.entries(initial));
  return {
    load: async () => entries,
    async write(key, value) {
      if (value === null) entries.delete(key);
      else entries.set(key, value);
    },
  };
}

/** Some browsers' database never answers, and nobody waits for a logo longer than that. */
const PATIENCE_MS = 5_000;

/** A browser has no use for the phone's own. */
const deviceVault = async () =>
  isNativeShell() ? (await import('./keyChain')).keyChain() : browserVault();

const openStore = async (backend?: SecureBackend) =>
  SecureStore.open(backend ?? (await deviceVault()));

/** Start-up waits for it, so that the session is known before the first screen. */
export async function initSecureStore(backend?: SecureBackend): Promise<void> {
  if (store && !backend) return;
  const opening = openStore(backend);
  try {
    store = await withinTime(opening, PATIENCE_MS);
  } catch (error) {
    log.error(`secure storage unavailable, the session ends with this run: ${errorText(error)}`);
    store = await SecureStore.open(memoryVault());
    opening.then(tellLate, () => {});
  }
  tellOpen();
}

export function secureStore(): SecureStore {
  if (!store) throw new Error('The secure store is read before start-up has opened it');
  return store;
}
