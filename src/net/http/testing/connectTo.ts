import { vi } from 'vitest';
import { buildConfig, buildSettings, installConfig } from '@/platform/config';
import { initSecureStore, memoryVault } from '@/platform/secureStorage';
import { forgetKeptAnswers, resetKvStore } from '@/platform/storage';

const realFetch = globalThis.fetch;

/** Lets requests of a test reach the exchange on this port, with an empty device. */
export async function connectTo({ port }: { port: number }) {
  await resetKvStore();
  await forgetKeptAnswers();
  await initSecureStore(memoryVault());
  installConfig(buildConfig({ ...buildSettings, env: 'qa', qaDomain: `localhost:${port}` }));
  // Browsers find "api.localhost" by themselves, Node.js doesn't.
  vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
    realFetch(address.replace(/^http:\/\/\w+\.localhost/, 'http://127.0.0.1'), init),
  );
}
