import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { expect, inject, test } from 'vitest';
import { openPhone } from './support/openPhone';
import { firstPrice } from './support/shown';

const MOST_BYTES = 150_000;
/** Then the rest comes without a price: on a busy machine that isn't yet there, either. */
const NOTHING_WAITS_LONGER_MS = 2_000;

/** What the page itself asks for: the app, the first tab and, in the phone's language, its texts. */
function firstFiles(): readonly string[] {
  const page = readFileSync(`${inject('appFolder')}/index.html`, 'utf8');
  const files = [...page.matchAll(/"(\/assets\/[^"]+\.js)"/g)].map(([, path = '']) => path);
  return files.filter((path) => !/\/first-(?!zh-(?!Hant))/.test(path));
}

const sizeOf = (path: string) => gzipSync(readFileSync(inject('appFolder') + path)).length;

test('live prices need no other script than the page itself asks for', async () => {
  const files = firstFiles();
  expect(files).toHaveLength(3);
  const { page } = await openPhone('/settings');
  await page.route('**/*.js', (route) =>
    files.includes(new URL(route.request().url()).pathname) ? route.continue() : route.abort(),
  );
  await page.goto('/');
  const before = await firstPrice(page).textContent();
  await expect.poll(() => firstPrice(page).textContent()).not.toBe(before);
  expect(await page.getByText(/^[a-z]+_[a-zA-Z]+$/).count()).toBe(0);
});

/**
 * Too much? `npx vite build --mode sandbox` and a look at the source maps of `index-….js` and
 * `home-….js` tell what has come in. What isn't seen at once belongs behind an `import()`, and what
 * can wait for the price behind `whenPriceShown()`.
 */
test('until the first price there comes no more script than a phone loads in a moment', async () => {
  const { page } = await openPhone('/settings');
  await page.routeWebSocket(/\/ws\b/, () => {});
  await page.goto('/');
  await page.waitForTimeout(300);
  expect(await firstPrice(page).count()).toBe(0);
  const files = await page.evaluate(
    (longest) =>
      performance
        .getEntriesByType('resource')
        .filter(({ startTime }) => startTime < longest)
        .map(({ name }) => new URL(name).pathname),
    NOTHING_WAITS_LONGER_MS,
  );
  const sizes = [...new Set(files)].filter((path) => path.endsWith('.js')).map(sizeOf);
  expect(sizes.length).toBeGreaterThanOrEqual(3);
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(MOST_BYTES);
});
