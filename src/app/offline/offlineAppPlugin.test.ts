import { readFileSync } from 'node:fs';
import type { Rolldown } from 'vite';
import { expect, test, vi } from 'vitest';
import { offlineFiles } from './offlineAppPlugin';

const chunk = (name: string, facadeModuleId: string, length: number, isEntry = false) =>
  ({
    type: 'chunk',
    fileName: `assets/${name}.js`,
    facadeModuleId,
    code: 'x'.repeat(length),
    isEntry,
  }) as Rolldown.OutputChunk;

test("caches the main script, small files, and the texts of the user's language", () => {
  const bundle = [
    chunk('main', '/src/main.tsx', 400_000, true),
    chunk('reader', '/src/platform/qrCodes/readQrCode.ts', 40_000),
    chunk('rive', '/src/ui-kit/Picture/RivePicture.tsx', 200_000),
    chunk('other-km', '\0virtual:texts/other-km', 400_000),
    chunk('first-km', '\0virtual:texts/first-km', 9_000),
    chunk('first-de', '\0virtual:texts/first-de', 9_000),
  ];
  expect(offlineFiles(Object.fromEntries(bundle.map((file) => [file.fileName, file])))).toEqual({
    files: ['/assets/main.js', '/assets/reader.js'],
    texts: { km: ['/assets/first-km.js', '/assets/other-km.js'], de: ['/assets/first-de.js'] },
  });
});

/** Starts the service worker of a build with one script. */
function startWorker(
  caches: object,
  fetch: (...request: [unknown, RequestInit?]) => Promise<unknown>,
) {
  const source = readFileSync(new URL('./serviceWorker.js', import.meta.url), 'utf8');
  const listeners: Record<string, (event: object) => void> = {};
  const self = {
    location: new URL('https://tembix.test/serviceWorker.js?language=de'),
    addEventListener: (name: string, listener: () => void) => {
      listeners[name] = listener;
    },
    registration: {},
    clients: { claim() {} },
  };
  const built = source.replace("'__FILES__'", '["/assets/later.js"]');
  new Function('self', 'caches', 'fetch', built)(self, caches, fetch);
  return listeners;
}

/** Returns the worker's response if the server can't be reached. */
function requestWithoutNetwork(
  path: string,
  mode: string,
  preloadResponse?: Promise<unknown>,
): Promise<unknown> {
  const caches = {
    open: async () => ({ match: async () => 'the cached page' }),
    match: async () => new Response('the file of another build'),
  };
  const listeners = startWorker(caches, () => Promise.reject(new TypeError('no network')));
  const request = { url: `https://tembix.test${path}`, mode };
  return new Promise((respondWith) => {
    listeners.fetch?.({ request, preloadResponse, respondWith });
  });
}

test.each([
  ['fails', () => Promise.reject(new TypeError('no network'))],
  ['returns an error response, as in Firefox', async () => Response.error()],
  ['returns the error page of a gateway', async () => new Response('Bad gateway', { status: 502 })],
  ['is not available', async () => undefined],
])('opens the app without a network if the preload %s', async (_, preload) => {
  expect(await requestWithoutNetwork('/main', 'navigate', preload())).toBe('the cached page');
});

test('serves files of an earlier build to pages that were opened before an update', async () => {
  const response = await requestWithoutNetwork('/assets/earlier.js', 'cors');
  expect(await (response as Response).text()).toBe('the file of another build');
});

const appPage = () => new Response('<html>', { headers: { 'content-type': 'text/html' } });

test("doesn't cache the app's page in place of a script while a release is being uploaded", async () => {
  const caches = { open: async () => ({ put() {} }), match: async () => undefined };
  const { install } = startWorker(caches, async () => appPage());
  const installed = new Promise((waitUntil) => install?.({ waitUntil }));
  await expect(installed).rejects.toThrow('Caching a file of the app failed: /assets/later.js');
});

test("loads a script again if the app's page was cached in its place", async () => {
  const caches = { match: async () => appPage() };
  const { fetch } = startWorker(caches, async (_, { cache } = {}) =>
    cache === 'reload' ? new Response('the script') : appPage(),
  );
  const request = { url: 'https://tembix.test/assets/later.js', mode: 'cors' };
  const response = await new Promise<Response>((respondWith) => fetch?.({ request, respondWith }));
  expect(await response.text()).toBe('the script');
});

test('keeps the files of the current build after a rollback, even if newer builds are cached', async () => {
  const cacheNames = ['app-__BUILD__', 'app-2', 'app-3', 'app-4', 'coinCache'];
  const caches = { keys: async () => cacheNames, delete: vi.fn() };
  const { activate } = startWorker(caches, async () => appPage());
  await new Promise((waitUntil) => activate?.({ waitUntil }));
  expect(caches.delete.mock.calls).toEqual([['app-2']]);
});
