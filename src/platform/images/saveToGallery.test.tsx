/*
 * Checks that a rejection by the gallery plugin with the code `accessDenied` comes back as
 * `refused` rather than `failed`. The code decides this, not the message, and nothing is thrown.
 */
import { expect, test, vi } from 'vitest';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { saveToGallery } from '.';

test('reports when the user denies access to the photo gallery', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const refusal = Object.assign(new Error('No access'), { code: 'accessDenied' });
  installFakeShell({
    Media: {
      createAlbum: () => {},
      getAlbumsPath: () => ({ path: '/albums' }),
      savePhoto: () => Promise.reject(refusal),
    },
  });
  expect(await saveToGallery(new Blob(['picture']), 'poster.png')).toBe('refused');
});
