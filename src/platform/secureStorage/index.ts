import { withTimeout } from '@/lib/withTimeout';
import { describeError, log } from '../log';
import { isNativeShell } from '../shell';
import { browserVault } from './browserVault';
import { type SecureBackend, SecureStore } from './SecureStore';

export type { SecureBackend, SecureStore };

let store: SecureStore | null = null;
let resolveOpen = () => {};

/** Resolves when the store is open. For code that may run earlier during start-up. */
export const secureStoreOpen = new Promise<void>((resolve) => {
  resolveOpen = resolve;
});

let resolveLate = (_store: SecureStore) => {};

/** Resolves with the device's store if it opens only after the timeout, too late for this start. */
export const lateSecureStore = new Promise<SecureStore>((resolve) => {
  resolveLate = resolve;
});

/** Keeps entries only until the app is closed. */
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

/**
 * Timeout for opening the store. In some browsers the database never responds, and the user sees
 * only the logo until then.
 */
const TIMEOUT_MS = 5_000;

/** Loads the code for the phone's key chain only in the native shell. */
const deviceVault = async () =>
  isNativeShell() ? (await import('./keyChain')).keyChain() : browserVault();

const openStore = async (backend?: SecureBackend) =>
  SecureStore.open(backend ?? (await deviceVault()));

/**
 * Opens the store. Start-up waits for it, so that the session is known before the first page is
 * displayed.
 */
export async function initSecureStore(backend?: SecureBackend): Promise<void> {
  if (store && !backend) return;
  const opening = openStore(backend);
  try {
    store = await withTimeout(opening, TIMEOUT_MS);
  } catch (error) {
    log.error(
      `Opening the secure storage failed, so the session is lost when the app closes: ${describeError(error)}`,
    );
    store = await SecureStore.open(memoryVault());
    opening.then(resolveLate, () => {});
  }
  resolveOpen();
}

export function secureStore(): SecureStore {
  if (!store) throw new Error('The secure store was read before start-up had opened it');
  return store;
}
