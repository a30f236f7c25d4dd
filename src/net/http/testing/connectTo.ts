import { vi } from 'vitest';
import { buildSettings, createAppConfig, installConfig } from '@/platform/config';
import { initSecureStore, memoryVault } from '@/platform/secureStorage';
import { clearCachedResponses, resetKvStore } from '@/platform/storage';

const realFetch = globalThis.fetch;

/** Connects the test to the exchange on this port, and empties the device's storage. */
export async function connectTo({ port }: { port: number }) {
  await resetKvStore();
  await clearCachedResponses();
  await initSecureStore(memoryVault());
  installConfig(createAppConfig({ ...buildSettings, env: 'qa', qaDomain: `localhost:${port}` }));
  // Browsers resolve `api.localhost` automatically, Node.js doesn't.
  vi.stubGlobal('fetch', (url: string, init: RequestInit) =>
    realFetch(url.replace(/^http:\/\/\w+\.localhost/, 'http://127.0.0.1'), init),
  );
}
