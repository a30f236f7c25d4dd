import { readFileSync } from 'node:fs';
import type { Rolldown } from 'vite';
import { expect, test } from 'vitest';
import { offlineFiles } from './offlineApp';

const chunk = (name: string, facadeModuleId: string, length: number, isEntry = false) =>
  ({
    type: 'chunk',
    fileName: `assets/${name}.js`,
    facadeModuleId,
    code: 'x'.repeat(length),
    isEntry,
  }) as Rolldown.OutputChunk;

test('a phone keeps the script, all that is small, and the texts of its language', () => {
  const bundle = [
    chunk('main', '/src/main.tsx', 400_000, true),
    chunk('reader', '/src/platform/codes/reader.ts', 40_000),
    chunk('rive', '/src/ui-kit/Picture/RivePicture.tsx', 200_000),
    chunk('other-km', '\0virtual:texts/other-km', 400_000),
    chunk('first-km', '\0virtual:texts/first-km', 9_000),
    chunk('first-de', '\0virtual:texts/first-de', 9_000),
  ];
  expect(offlineFiles(Object.fromEntries(bundle.map((one) => [one.fileName, one])))).toEqual({
    files: ['/assets/main.js', '/assets/reader.js'],
    texts: { km: ['/assets/first-km.js', '/assets/other-km.js'], de: ['/assets/first-de.js'] },
  });
});

/** What the worker answers when a page is opened and the server can't be reached. */
function openWithoutNetwork(preload: Promise<unknown>): Promise<unknown> {
  const source = readFileSync(new URL('./serviceWorker.js', import.meta.url), 'utf8');
  const listeners: Record<string, (event: object) => void> = {};
  const self = {
    location: new URL('https://tembix.test/serviceWorker.js?language=de'),
    addEventListener: (name: string, listener: () => void) => {
      listeners[name] = listener;
    },
  };
  const caches = { open: async () => ({ match: async () => 'the page that was kept' }) };
  const fetch = () => Promise.reject(new TypeError('no network'));
  new Function('self', 'caches', 'fetch', source)(self, caches, fetch);
  const request = { url: 'https://tembix.test/main', mode: 'navigate' };
  return new Promise((respondWith) => {
    listeners.fetch?.({ request, preloadResponse: preload, respondWith });
  });
}

test.each([
  ['fails', () => Promise.reject(new TypeError('no network'))],
  ['brings an error, as in Firefox', async () => Response.error()],
  ['is not to be had', async () => undefined],
])('without a network the app opens where the preload %s', async (_, preload) => {
  expect(await openWithoutNetwork(preload())).toBe('the page that was kept');
});
