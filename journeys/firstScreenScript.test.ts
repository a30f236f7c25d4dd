import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { expect, inject, test } from 'vitest';
import { openPhone } from './support/openPhone';
import { firstPrice } from './support/pageElements';

const MAX_BYTES = 150_000;
/**
 * After this time, the app loads its other scripts even without a price. On a busy machine, they
 * may already be loading when the test counts, so it ignores them.
 */
const OTHER_SCRIPTS_DELAY_MS = 2_000;

/**
 * Returns the scripts that `index.html` itself requests: the app, the first tab page, and its texts
 * in the phone's language.
 */
function findFirstScripts(): readonly string[] {
  const page = readFileSync(`${inject('appFolder')}/index.html`, 'utf8');
  const files = [...page.matchAll(/"(\/assets\/[^"]+\.js)"/g)].map(([, path = '']) => path);
  // The texts are in `first-<language>-….js`. Leaves out all languages but Simplified Chinese.
  return files.filter((path) => !/\/first-(?!zh-(?!Hant))/.test(path));
}

const sizeOf = (path: string) => gzipSync(readFileSync(inject('appFolder') + path)).length;

test('shows live prices with no other scripts than those in index.html', async () => {
  const files = findFirstScripts();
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
 * If this fails, run `npx vite build --mode sandbox`, and look for new modules in the source maps
 * of `index-….js` and `home-….js`. Load code that isn't visible at first with `import()`, and code
 * that can wait for the first price after `waitForFirstPrice()`.
 */
test('keeps the scripts that load before the first price within the size limit', async () => {
  const { page } = await openPhone('/settings');
  // Without the streams, no price arrives.
  await page.routeWebSocket(/\/ws\b/, () => {});
  await page.goto('/');
  await page.waitForTimeout(300);
  expect(await firstPrice(page).count()).toBe(0);
  const files = await page.evaluate(
    (delay) =>
      performance
        .getEntriesByType('resource')
        .filter(({ startTime }) => startTime < delay)
        .map(({ name }) => new URL(name).pathname),
    OTHER_SCRIPTS_DELAY_MS,
  );
  const sizes = [...new Set(files)].filter((path) => path.endsWith('.js')).map(sizeOf);
  expect(sizes.length).toBeGreaterThanOrEqual(3);
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(MAX_BYTES);
});
