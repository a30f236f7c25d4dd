import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, onTestFinished, type TestContext } from 'vitest';
import { SEEN_MS } from '@/ui-kit/Toast/untilInSight';
import type { Exchange } from '../../sandbox/Exchange';
import { serveFolder } from '../../sandbox/http/staticFiles';
import { beginScenario } from '../../sandbox/scenarios';
import { startSandbox } from '../../sandbox/server';
import { findChromium } from '../../scripts/chromium.mjs';
import { READ_NEWS } from './readNews';
import { runInShell } from './shell/runInShell';
import { tapWhatHasArrived } from './tapWhatHasArrived';

let browser: Awaited<ReturnType<typeof chromium.launch>>;

const executablePath = findChromium();
const launchOptions = {
  ...(executablePath && { executablePath }),
  // A web page in a process of its own gets lost to the journey when its frame is emptied.
  args: ['--disable-site-isolation-trials'],
};

beforeAll(async () => {
  browser = await chromium.launch(launchOptions);
});
afterAll(() => browser.close());

interface PhoneOptions extends BrowserContextOptions {
  /** What the exchange does when the app starts. */
  readonly scenario?: string;
  /** Entries that an earlier run has left on the device. The news have been read, and the assistant has introduced itself. */
  readonly stored?: Readonly<Record<string, string>>;
  /** The app has never run on it: it welcomes and introduces. */
  readonly isNew?: boolean;
  /** A folder in which all is kept that a phone keeps, also when its processes are killed. */
  readonly profile?: string;
  /** Tests that run side by side say themselves when they end. */
  readonly test?: TestContext;
}

export interface Phone {
  readonly page: Page;
  /** This phone's own, with nobody else on it. */
  readonly exchange: Exchange;
  /** Begins another scenario: `phone.begin('slow network', { milliseconds: 800 })`. */
  begin(scenario: string, options?: Record<string, unknown>): void;
  /** A second phone at the same exchange. */
  openAnother(path?: string): Promise<Phone>;
}

/**
 * Loads pages as a person does. Who leaves before he can have read what came of something is told once
 * more, over the next page. A tap on the launch screen is tried again elsewhere, and would turn the
 * tabs' pages below it.
 */
function loadCalmly(page: Page) {
  const gone = (part: string, timeout?: number) =>
    page
      .locator(part)
      .first()
      .waitFor({ state: 'detached', ...(timeout && { timeout }) });
  const read = async () => {
    // Pages show by themselves what came of something, too.
    if (page.url() !== 'about:blank') await page.waitForTimeout(SEEN_MS);
    // Behind a lock, or another tab, it stays.
    await gone('.toast', 5000).catch(() => {});
  };
  const goto = page.goto.bind(page);
  const reload = page.reload.bind(page);
  const load = async <T>(begin: () => Promise<T>) => {
    await read();
    const answer = await begin();
    await gone('#launch');
    return answer;
  };
  page.goto = (...where) => load(() => goto(...where));
  page.reload = (...how) => load(() => reload(...how));
}

/**
 * The app at an address, on a phone and with an exchange of its own. The test fails when a script
 * of the page does; what was on the screen then is in `.cache/failed`. `locale: 'en-US'` is an English phone, `stored: { KP_UI_ThemeMode: 'light' }`
 * one with the light look.
 */
export async function openPhone(
  path = '/',
  {
    scenario = 'default',
    stored = {},
    isNew = false,
    profile,
    test,
    ...options
  }: PhoneOptions = {},
): Promise<Phone> {
  const server = await startSandbox(0, serveFolder(inject('appFolder')), {
    saysLess: inject('saysLess'),
    refusesPages: inject('isInShell'),
    repeatsPrices: true,
  });
  const begin: Phone['begin'] = (name, details = {}) =>
    beginScenario(server.exchange(), name, details);
  begin(scenario);
  const afterwards = test?.onTestFinished ?? onTestFinished;
  afterwards(() => server.close());

  const open = async (at: string): Promise<Phone> => {
    const look: BrowserContextOptions = {
      baseURL: `http://localhost:${server.port}`,
      viewport: { width: 390, height: 844 },
      isMobile: true,
      hasTouch: true,
      locale: 'zh-CN',
      serviceWorkers: 'block',
      ...options,
    };
    const phone = profile
      ? await chromium.launchPersistentContext(profile, { ...launchOptions, ...look })
      : await browser.newContext(look);
    await phone.addInitScript(
      (entries) => {
        // Web pages that stand in the app have no storage.
        if (self !== top) return;
        for (const [key, value] of entries) {
          if (localStorage.getItem(key) === null) localStorage.setItem(key, value);
        }
      },
      Object.entries({ ...(isNew ? {} : READ_NEWS), ...stored }).map(
        ([key, value]) => [`tembix:${key}`, value] as const,
      ),
    );

    const page = await phone.newPage();
    if (inject('isInShell')) await runInShell(page, `http://localhost:${server.port}`);
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(String(error)));
    // What is done every few seconds goes on after a fault, and nobody would see that it does nothing.
    page.on('console', (line) => {
      if (line.text().startsWith('second tick:')) errors.push(line.text());
    });
    afterwards(async ({ task }) => {
      if (task.result?.state === 'fail') {
        const path = `.cache/failed/${task.name.replaceAll('/', ' ')}.png`;
        await page.screenshot({ path }).catch(() => {});
      }
      await phone.close();
      expect(errors).toEqual([]);
    });
    loadCalmly(page);
    tapWhatHasArrived(page);
    await page.goto(at);
    return { page, exchange: server.exchange(), begin, openAnother: (next = '/') => open(next) };
  };
  return open(path);
}
