import type { Rolldown } from 'vite';
import { expect, test } from 'vitest';
import { isKept } from './offlineApp';

const chunk = (module: string, length: number, isEntry = false) =>
  ({
    type: 'chunk',
    fileName: 'assets/a.js',
    moduleIds: [module],
    code: 'x'.repeat(length),
    isEntry,
  }) as Rolldown.OutputChunk;

test('the offline app has its script, its texts and all that is small', () => {
  expect(isKept(chunk('/src/main.tsx', 400_000, true))).toBe(true);
  expect(isKept(chunk('\0virtual:texts/other-zh', 200_000))).toBe(true);
  expect(isKept(chunk('/src/platform/codes/reader.ts', 40_000))).toBe(true);
  expect(isKept(chunk('/src/ui-kit/Picture/RivePicture.tsx', 200_000))).toBe(false);
});
