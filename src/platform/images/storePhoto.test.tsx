/*
 * Checks that `storePhoto` answers `refused` when the fake gallery rejects the photo with the code
 * `accessDenied`, so that a caller can tell this case from a successful save.
 */
import { expect, test, vi } from 'vitest';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { storePhoto } from '.';

test('a user who keeps the app out of the photos can be told so', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const refusal = Object.assign(new Error('No access'), { code: 'accessDenied' });
  installFakeShell({
    Media: {
      createAlbum: () => {},
      getAlbumsPath: () => ({ path: '/albums' }),
      savePhoto: () => Promise.reject(refusal),
    },
  });
  expect(await storePhoto(new Blob(['picture']), 'poster.png')).toBe('refused');
});
