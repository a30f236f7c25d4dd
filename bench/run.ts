// npm run bench            all of them
// npm run bench -- chart   those whose file name begins with "chart"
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
const wanted = process.argv.slice(2);

const pages = files.filter((file) => file.endsWith('.html')).map((file) => `${root}bench/${file}`);
const benches = files
  .filter((file) => file.endsWith('.bench.ts'))
  .filter((file) => wanted.length === 0 || wanted.some((name) => file.startsWith(name)));

/** The app and the pages of this folder, built as they ship. */
process.env.NODE_ENV = 'production';
await build({
  root,
  mode: 'sandbox',
  logLevel: 'warn',
  build: { outDir, emptyOutDir: true, rollupOptions: { input: [`${root}index.html`, ...pages] } },
});

const server = await startSandbox(0, serveFolder(outDir));
const browser = await chromium.launch({ executablePath: ensureChromium() });

const open: BenchTools['open'] = async (path, { slowdown = 1, pixelRatio = 3 } = {}) => {
  const phone = await browser.newContext({
    baseURL: `http://localhost:${server.port}`,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: pixelRatio,
    isMobile: true,
    hasTouch: true,
  });
  const page = await phone.newPage();
  page.on('pageerror', (error) => console.error('page error:', error.message));
  const devtools = await phone.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await page.goto(path);
  return page;
};

const [load = 0] = loadavg();
if (load > cpus().length / 2)
  console.warn(`Busy machine (load ${load}): the figures are too high.`);

try {
  for (const file of benches) {
    const { bench }: { bench: Bench } = await import(`./${file}`);
    server.reset();
    console.log(`\n${file.replace('.bench.ts', '')}`);
    console.table(await bench({ open, exchange: server.exchange }));
    for (const context of browser.contexts()) await context.close();
  }
} finally {
  await browser.close();
  await server.close();
}
