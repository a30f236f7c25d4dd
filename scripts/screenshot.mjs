// Usage: node scripts/screenshot.mjs URL FILE.png [options]
// Options: --size 390x844, --wait 800 (milliseconds), --full (the whole page), --light (theme)
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { ensureChromium } from './chromium.mjs';

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    size: { type: 'string', default: '390x844' },
    wait: { type: 'string', default: '800' },
    full: { type: 'boolean', default: false },
    light: { type: 'boolean', default: false },
  },
});
const [url, file] = positionals;
const [width = 390, height = 844] = values.size.split('x').map(Number);

const browser = await chromium.launch(await ensureChromium());
const page = await browser.newPage({
  viewport: { width, height },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
});
if (values.light)
  await page.addInitScript(() => localStorage.setItem('tembix:KP_UI_ThemeMode', 'light'));
page.on('pageerror', (error) => console.error('page error:', error.message));
page.on('console', (line) => line.type() === 'error' && console.error('console:', line.text()));
await page.goto(url);
await page.waitForTimeout(Number(values.wait));
await page.screenshot({ path: file, fullPage: values.full });
await browser.close();
