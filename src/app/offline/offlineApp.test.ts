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
