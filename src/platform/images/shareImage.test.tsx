/*
 * Shares a picture through a fake shell whose file system is a set of paths, and expects the set
 * to be empty whether sharing succeeds or is rejected.
 */
import { expect, test } from 'vitest';
import { installFakeShell } from '../testing/fakeShell';

test.each([
  ['shared', async () => ({})],
  ['cancelled', () => Promise.reject(new Error('Share canceled'))],
])('leaves no file on the phone after a picture was %s', async (outcome, share) => {
  const files = new Set<string>();
  installFakeShell({
    Filesystem: {
      // `add` returns the set, which is truthy, so the URI ends with the path.
      writeFile: ({ path }: { path: string }) => ({
        uri: `file:///cache/${files.add(path) && path}`,
      }),
      deleteFile: ({ path }: { path: string }) => files.delete(path),
    },
    Share: { share },
  });
  const { shareImage } = await import('./shareImage');
  expect(await shareImage(new Blob(['picture']), 'address.png')).toBe(outcome);
  expect(files.size).toBe(0);
});
