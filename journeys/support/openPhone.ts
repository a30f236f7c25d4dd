import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, inject, onTestFinished } from 'vitest';
import { findChromium } from '../../scripts/chromium.mjs';

let browser: Awaited<ReturnType<typeof chromium.launch>>;

beforeAll(async () => {
  const executablePath = findChromium();
  browser = await chromium.launch(executablePath ? { executablePath } : {});
});
afterAll(() => browser.close());

/** A phone of its own for a test, with the app open at an address. */
export async function openPhone(path = '/', options: BrowserContextOptions = {}): Promise<Page> {
  const phone = await browser.newContext({
    baseURL: inject('appUrl'),
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    ...options,
  });
  onTestFinished(() => phone.close());
  const page = await phone.newPage();
  await page.goto(path);
  return page;
}
