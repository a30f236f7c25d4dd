import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';
import { findChromium } from './scripts/chromium.mjs';
import { textPacks } from './src/texts/build/textPacks.ts';

const executablePath = findChromium();

/**
 * On a busy machine, a browser can stall for longer than any test should wait. `npm test` sets
 * `RETRIED`, and lists the tests that only passed when repeated.
 */
const retry = process.env.RETRIED ? 1 : 0;

/** Timeout for waiting in tests. It can be long, as only failing tests wait until the end. */
const WAIT_TIMEOUT_MS = 20_000;

const journeys: TestProjectInlineConfiguration['test'] = {
  retry,
  environment: 'node',
  globalSetup: ['journeys/support/buildApp.ts'],
  // Long journeys share the processors with those of other files.
  testTimeout: 150_000,
  hookTimeout: 60_000,
};

export default defineConfig({
  plugins: [textPacks()],
  resolve: { tsconfigPaths: true },
  test: {
    reporters: process.env.RETRIED ? ['default', 'scripts/RetriedTestsReporter.ts'] : ['default'],
    setupFiles: ['src/texts/testing/setup.ts', 'src/lib/testing/raiseWaitTimeout.ts'],
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: WAIT_TIMEOUT_MS } },
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          environment: 'node',
          execArgv: [
            // Every part of the app that has to stop when a session ends listens for its end.
            '--disable-warning=MaxListenersExceededWarning',
            // Node.js 25 and newer have a `localStorage`, and warn that it needs a file.
            '--disable-warning=ExperimentalWarning',
          ],
          include: ['{src,sandbox,scripts}/**/*.test.ts'],
        },
      },
      {
        extends: true,
        plugins: [react({ compiler: true }), tailwindcss()],
        // Finds all packages in advance. If one were first imported during a run, the page would
        // reload and break the running tests.
        optimizeDeps: { entries: ['src/**/*.{ts,tsx}', '!src/**/*.test.ts', '!src/**/build/**'] },
        test: {
          name: 'components',
          retry,
          include: ['src/**/*.test.tsx'],
          setupFiles: ['src/net/http/testing/loadReactQueryForTests.ts'],
          // The sandbox replaces third-party services.
          env: {
            VITE_GEETEST_SCRIPT: '/captcha/question.js',
            VITE_TURNSTILE_SCRIPT: '/captcha/silent.js',
            VITE_LOGIN_CODE_SALT: 'sandbox-salt-0',
          },
          globalSetup: ['sandbox/browserTests/serveExchanges.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: executablePath ? { executablePath } : {},
              // Without it, taps and `expect.element` wait until the whole test times out.
              actionTimeout: WAIT_TIMEOUT_MS,
            }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
      {
        extends: true,
        test: {
          ...journeys,
          name: 'journeys',
          include: ['journeys/**/*.test.ts'],
          provide: { omitsEmptyValues: false, isInShell: false },
        },
      },
      {
        // Journeys that move money, with an exchange that leaves out all values that are zero or
        // empty.
        extends: true,
        test: {
          ...journeys,
          name: 'sparse',
          include: [
            'journeys/{spot,futures,futuresPositions,money,withdrawals,earn,cards,copying}.test.ts',
          ],
          provide: { omitsEmptyValues: true, isInShell: false },
        },
      },
      {
        // As on a phone: native code sends the requests, because this exchange doesn't let web
        // pages read its responses.
        extends: true,
        test: {
          ...journeys,
          name: 'shell',
          include: ['journeys/{auth,spot,futures,profile}.test.ts'],
          provide: { omitsEmptyValues: false, isInShell: true },
        },
      },
    ],
  },
});
