/*
 * Checks `startFloatingWindow` from the outside: a fake shell emits the calls that taps in the
 * window cause, and the tests look at the reply and at the pages of the app. Calls and replies are
 * matched by id through `answers`. Before each test the user is signed in and the symbols of both
 * markets are loaded, so the taps don't race that loading.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { loadedSymbols } from '@/data/markets';
import { currentLocation, pageInFront, pop, push, unlockPages } from '@/navigation';
import { openExchange } from '@/net/http/testing/openExchange';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { signInTo } from '@/session/testing/signInTo';
import { startFloatingWindow } from './startFloatingWindow';

let shell: FakeShell;
/**
 * Holds the value of a call, or the error text if it failed, under the id of the call.
 */
const answers = new Map<string, unknown>();

beforeAll(() => {
  shell = installFakeShell(
    {
      ShellChannels: {
        invoke: () => ({ value: null }),
        answer: ({ id, value, error }: { id: string; value?: unknown; error?: string }) =>
          answers.set(id, error ?? value),
      },
      Device: { getId: () => ({ identifier: 'phone' }), getInfo: () => ({}) },
    },
    { speaksWithExchange: true },
  );
});

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // The streams of a phone are the shell's, and this one has none.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await signInTo(await openExchange());
  await Promise.all([loadedSymbols('spot'), loadedSymbols('future')]);
});

/**
 * Emits a call and resolves with its answer. It polls because the answer arrives separately,
 * through the fake `answer` method, and fails the test if none comes in time.
 */
async function ask(method: string, args: object): Promise<unknown> {
  const id = crypto.randomUUID();
  shell.emit('ShellChannels', 'com.raduvaza.overlay_window', { id, method, args });
  await expect.poll(() => answers.has(id)).toBe(true);
  return answers.get(id);
}

const openChart = (symbol: string, type: string) => ask('openSymbolDetail', { symbol, type });

test('a tap in the window leads to one chart, and past no lock', async () => {
  const app = await openApp('/settings');
  await startFloatingWindow();
  expect(await openChart('btcusdt', 'spot')).toBe(true);
  const first = pageInFront();
  expect(await openChart('BTCUSDT', 'spot')).toBe(true);
  // Compares the page object and not just its path, which a second chart would share.
  expect(pageInFront()).toBe(first);
  expect(await openChart('ETHUSDT', 'future')).toBe(true);
  await expect.element(app.getByRole('heading', { name: 'ETHUSDT' })).toBeVisible();

  void push('/securityAppLockVerify');
  expect(await openChart('SOLUSDT', 'spot')).toBe(true);
  // The call has succeeded although the lock is still the current location: the chart was opened
  // beneath it, and `pageInFront` looks past the lock.
  expect(currentLocation()).toBe('/securityAppLockVerify');
  unlockPages();
  await expect.element(app.getByRole('heading', { name: 'SOL/USDT' })).toBeVisible();

  // It can't be had: what the user sees stays.
  expect(await openChart('GONEUSDT', 'spot')).toBe(false);
  await expect.element(app.getByText('GONEUSDT 当前无法交易')).toBeVisible();
  // An empty type names no market. The call fails, and the check below finds the previous chart
  // still there.
  expect(await openChart('BTCUSDT', '')).toBe(false);
  expect(pageInFront()?.args.symbol).toBe('SOLUSDT');
  // All charts stood in one place.
  pop();
  expect(currentLocation()).toBe('/settings');
  expect(await ask('somethingElse', {})).toMatch('未实现的方法: somethingElse');
});

test('taps on the window open its settings and more pairs once', async () => {
  await openApp('/settings');
  await startFloatingWindow();
  const tap = (adds: boolean) =>
    shell.emit('ShellChannels', 'com.raduvaza.overlay_window', {
      id: crypto.randomUUID(),
      method: 'openOverlaySettings',
      args: { adds },
    });
  void push('/securityAppLockVerify');
  for (const adds of [false, false, true, true]) tap(adds);
  await expect.poll(() => pageInFront()?.path).toBe('/overlayWindowSymbols');
  // Gives the remaining taps time to finish, so that a page opened twice would be on the stack
  // before it is counted.
  await new Promise((done) => setTimeout(done, 50));
  unlockPages();
  // Going back has to meet one settings page and then the starting page. A duplicate of either
  // window page would show up as a wrong location.
  for (const below of ['/overlayWindowSettings', '/settings']) {
    pop();
    expect(currentLocation()).toBe(below);
  }
});
