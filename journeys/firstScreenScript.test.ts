import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { expect, inject, test } from 'vitest';

const MOST_BYTES = 150_000;

/**
 * Too much? `npx vite build --mode sandbox` and a look at the source map of `index-….js` tell what
 * has come in. What isn't seen at once belongs behind an `import()`.
 */
test('the first screen needs no more script than a phone loads in a moment', () => {
  const folder = inject('appFolder');
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  const scripts = [...page.matchAll(/(?:src|href)="(\/assets\/[^"]+\.js)"/g)].map(
    ([, path]) => path,
  );
  const sizes = scripts.map((path) => gzipSync(readFileSync(folder + path)).length);
  expect(scripts).not.toEqual([]);
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(MOST_BYTES);
});
