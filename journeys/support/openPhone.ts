import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, onTestFinished, type TestContext } from 'vitest';
import { SEEN_MS } from '@/ui-kit/Toast/untilAppVisible';
import type { Exchange } from '../../sandbox/Exchange';
import { serveFolder } from '../../sandbox/http/staticFiles';
import { beginScenario } from '../../sandbox/scenarios';
import { startSandbox } from '../../sandbox/server';
import { findChromium } from '../../scripts/chromium.mjs';
import { SEEN_INTRODUCTIONS } from './introductions';
import { runInShell } from './shell/runInShell';
import { waitForPageBeforeTaps } from './waitForPageBeforeTaps';

let browser: Awaited<ReturnType<typeof chromium.launch>>;

const executablePath = findChromium();
const launchOptions = {
  ...(executablePath && { executablePath }),
  // Otherwise web pages run in processes of their own, and Playwright loses their frames when the
  // app empties them.
  args: ['--disable-site-isolation-trials'],
};

beforeAll(async () => {
  browser = await chromium.launch(launchOptions);
});
afterAll(() => browser.close());

interface PhoneOptions extends BrowserContextOptions {
  /** Scenario at the exchange when the app starts. */
  readonly scenario?: string;
  /** Storage entries from an earlier run, besides those that mark introductions as seen. */
  readonly stored?: Readonly<Record<string, string>>;
  /** Whether the app is new on this phone, and shows its welcome and all introductions. */
  readonly isNew?: boolean;
  /**
   * Folder for everything that the phone stores. Needed if data must survive when the browser's
   * processes are killed.
   */
  readonly profile?: string;
  /** Context of the test. Required for tests that run in parallel. */
  readonly test?: TestContext;
}

export interface Phone {
  readonly page: Page;
  /** The test's own exchange. Only phones from `openAnother` share it. */
  readonly exchange: Exchange;
  /** Starts another scenario: `beginScenario('slow network', { milliseconds: 800 })`. */
  beginScenario(scenario: string, options?: Record<string, unknown>): void;
  /** Opens a second phone at the same exchange. */
  openAnother(path?: string): Promise<Phone>;
}

/**
 * Makes `goto` and `reload` wait:
 * - before loading, until the user could have read the last message: otherwise the app repeats it
 *   on the next page
 * - after loading, until the launch screen is gone: otherwise Playwright scrolls to reach the
 *   button below it, and thereby switches tab pages
 */
function waitAroundLoading(page: Page) {
  const waitUntilGone = (selector: string, timeout?: number) =>
    page
      .locator(selector)
      .first()
      .waitFor({ state: 'detached', ...(timeout && { timeout }) });
  const waitUntilMessagesAreRead = async () => {
    // Wait even without a toast: the page itself may show an outcome.
    if (page.url() !== 'about:blank') await page.waitForTimeout(SEEN_MS);
    // A toast stays open while the app is locked or its tab is in the background.
    await waitUntilGone('.toast', 5000).catch(() => {});
  };
  const goto = page.goto.bind(page);
  const reload = page.reload.bind(page);
  const load = async <T>(begin: () => Promise<T>) => {
    await waitUntilMessagesAreRead();
    const response = await begin();
    await waitUntilGone('#launch');
    return response;
  };
  page.goto = (...args) => load(() => goto(...args));
  page.reload = (...args) => load(() => reload(...args));
}

/**
 * Opens the app at a path, on a phone with its own exchange. The test fails if a script in the
 * page throws. A failed test saves a screenshot in `.cache/failed`. Use `locale: 'en-US'` for an
 * English phone, and `stored: { KP_UI_ThemeMode: 'light' }` for the light theme.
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
    omitsEmptyValues: inject('omitsEmptyValues'),
    blocksWebPages: inject('isInShell'),
    repeatsPrices: true,
  });
  const begin: Phone['beginScenario'] = (name, details = {}) =>
    beginScenario(server.exchange(), name, details);
  begin(scenario);
  const onFinished = test?.onTestFinished ?? onTestFinished;
  onFinished(() => server.close());

  const open = async (startPath: string): Promise<Phone> => {
    const contextOptions: BrowserContextOptions = {
      baseURL: `http://localhost:${server.port}`,
      viewport: { width: 390, height: 844 },
      isMobile: true,
      hasTouch: true,
      locale: 'zh-CN',
      serviceWorkers: 'block',
      ...options,
    };
    const context = profile
      ? await chromium.launchPersistentContext(profile, { ...launchOptions, ...contextOptions })
      : await browser.newContext(contextOptions);
    await context.addInitScript(
      (entries) => {
        // Web pages in the app's frames have no access to storage.
        if (self !== top) return;
        for (const [key, value] of entries) {
          if (localStorage.getItem(key) === null) localStorage.setItem(key, value);
        }
      },
      Object.entries({ ...(isNew ? {} : SEEN_INTRODUCTIONS), ...stored }).map(
        ([key, value]) => [`tembix:${key}`, value] as const,
      ),
    );

    const page = await context.newPage();
    if (inject('isInShell')) await runInShell(page, `http://localhost:${server.port}`);
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(String(error)));
    // Periodic tasks only log their errors and continue. Without this check, no test would notice.
    page.on('console', (line) => {
      if (line.text().startsWith('Periodic task failed:')) errors.push(line.text());
    });
    onFinished(async ({ task }) => {
      if (task.result?.state === 'fail') {
        const path = `.cache/failed/${task.name.replaceAll('/', ' ')}.png`;
        await page.screenshot({ path }).catch(() => {});
      }
      await context.close();
      expect(errors).toEqual([]);
    });
    waitAroundLoading(page);
    waitForPageBeforeTaps(page);
    await page.goto(startPath);
    return {
      page,
      exchange: server.exchange(),
      beginScenario: begin,
      openAnother: (next = '/') => open(next),
    };
  };
  return open(path);
}
