// npm run bench            runs all benchmarks
// npm run bench -- chart   runs those whose file name starts with "chart"
import { readdirSync } from 'node:fs';
import { cpus, loadavg } from 'node:os';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { serveFolder } from '../sandbox/http/staticFiles';
import { startSandbox } from '../sandbox/server';
import { ensureChromium } from '../scripts/chromium.mjs';
import type { Bench, BenchTools } from './Bench';

const root = fileURLToPath(new URL('..', import.meta.url));
const outDir = `${root}.cache/bench`;
const files = readdirSync(`${root}bench`);
const names = process.argv.slice(2);

const pages = files.filter((file) => file.endsWith('.html')).map((file) => `${root}bench/${file}`);
const benches = files
  .filter((file) => file.endsWith('.bench.ts'))
  .filter((file) => names.length === 0 || names.some((name) => file.startsWith(name)));

process.env.NODE_ENV = 'production';
const buildPages = (input: readonly string[], emptyOutDir: boolean) =>
  build({
    root,
    mode: 'sandbox',
    logLevel: 'warn',
    build: { outDir, emptyOutDir, rollupOptions: { input: [...input] } },
  });
/**
 * Build the app as it ships, then each page of this folder separately. In a single build, they
 * would share chunks with the app and change its size.
 */
await buildPages([`${root}index.html`], true);
for (const page of pages) await buildPages([page], false);

const server = await startSandbox(0, serveFolder(outDir));
const launchOptions = await ensureChromium();
const browser = await chromium.launch(launchOptions);
const sharpBrowser = await chromium.launch({
  ...launchOptions,
  args: ['--force-device-scale-factor=3', '--window-size=500,900'],
});

/** Benchmarks run scripts in the page that the app's Content Security Policy would block. */
const bypassCSP = true;

const openSharp: BenchTools['openSharp'] = async (path) => {
  const page = await sharpBrowser.newPage({
    baseURL: `http://localhost:${server.port}`,
    viewport: null,
    bypassCSP,
  });
  page.on('pageerror', (error) => console.error('page error:', error.message));
  await page.goto(path);
  return page;
};

const open: BenchTools['open'] = async (path, { slowdown = 1, locale = 'en-US' } = {}) => {
  const context = await browser.newContext({
    baseURL: `http://localhost:${server.port}`,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 3,
    isMobile: true,
    hasTouch: true,
    locale,
    bypassCSP,
  });
  const page = await context.newPage();
  page.on('pageerror', (error) => console.error('page error:', error.message));
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await page.goto(path);
  return page;
};

const [load = 0] = loadavg();
if (load > cpus().length / 2)
  console.warn(`The machine is busy (load ${load}), so the results are too high.`);

try {
  for (const file of benches) {
    const { bench }: { bench: Bench } = await import(`./${file}`);
    server.reset();
    console.log(`\n${file.replace('.bench.ts', '')}`);
    console.table(await bench({ open, openSharp, exchange: server.exchange }));
    for (const context of [...browser.contexts(), ...sharpBrowser.contexts()])
      await context.close();
  }
} finally {
  await browser.close();
  await sharpBrowser.close();
  await server.close();
}
