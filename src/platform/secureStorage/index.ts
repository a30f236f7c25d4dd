import { errorText, log } from '../log';
import { browserVault } from './browserVault';
import { type SecureBackend, SecureStore } from './SecureStore';

export type { SecureBackend, SecureStore };

let store: SecureStore | null = null;

export const memoryVault = (initial: Record<string, string> = {}): SecureBackend => ({
  load: async () => Object.entries(initial),
  write: async () => {},
});

/** Start-up waits for it, so that the session is known before the first screen. */
export async function initSecureStore(backend?: SecureBackend): Promise<void> {
  if (store && !backend) return;
  try {
    store = await SecureStore.open(backend ?? browserVault());
  } catch (error) {
    log.error(`secure storage unavailable, the session ends with this run: ${errorText(error)}`);
    store = await SecureStore.open(memoryVault());
  }
}

export function secureStore(): SecureStore {
  if (!store) throw new Error('The secure store is read before start-up has opened it');
  return store;
}
