/*
 * Plays the native side of the floating window with a fake shell and checks where its taps lead in
 * the app. A test opens the app, connects the window and emits method calls as channel events. The
 * app replies through the fake `answer`, which files the reply in `responses`, where `callApp`
 * waits for it. The shell is installed once, while sign-in and symbol loading run before each
 * test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { loadSymbols } from '@/data/markets';
import { closeLockScreen, currentLocation, pop, push, topPageBelowLock } from '@/navigation';
import { openExchange } from '@/net/http/testing/openExchange';
import { type FakeShell, installFakeShell } from '@/platform/testing/fakeShell';
import { signInTo } from '@/session/testing/signInTo';
import { connectFloatingWindow } from './connectFloatingWindow';

let shell: FakeShell;
/**
 * Replies by call id. An error takes the place of the value, so that a test can match its text, as
 * for `somethingElse`.
 */
const responses = new Map<string, unknown>();

beforeAll(() => {
  shell = installFakeShell(
    {
      ShellChannels: {
        invoke: () => ({ value: null }),
        answer: ({ id, value, error }: { id: string; value?: unknown; error?: string }) =>
          responses.set(id, error ?? value),
      },
      Device: { getId: () => ({ identifier: 'phone' }), getInfo: () => ({}) },
    },
    { sendsRequests: true },
  );
});

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // On phones, the shell provides the streams. The fake shell has none, which logs warnings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await signInTo(await openExchange());
  await Promise.all([loadSymbols('spot'), loadSymbols('future')]);
});

/**
 * Sends one call as the window would and waits for the reply with the same id. A new id per call
 * keeps an earlier reply from ending the wait, and polling `has` also accepts a reply that is
 * undefined.
 */
async function callApp(method: string, args: object): Promise<unknown> {
  const id = crypto.randomUUID();
  shell.emit('ShellChannels', 'com.raduvaza.overlay_window', { id, method, args });
  await expect.poll(() => responses.has(id)).toBe(true);
  return responses.get(id);
}

const openChart = (symbol: string, type: string) => callApp('openSymbolDetail', { symbol, type });

test('opens a single chart for taps in the floating window, and keeps the app lock in front', async () => {
  const app = await openApp('/settings');
  await connectFloatingWindow();
  expect(await openChart('btcusdt', 'spot')).toBe(true);
  const first = topPageBelowLock();
  expect(await openChart('BTCUSDT', 'spot')).toBe(true);
  // The identical page object shows that the second tap has neither opened nor replaced a chart,
  // although the symbol was written in another case.
  expect(topPageBelowLock()).toBe(first);
  expect(await openChart('ETHUSDT', 'future')).toBe(true);
  await expect.element(app.getByRole('heading', { name: 'ETHUSDT' })).toBeVisible();

  void push('/securityAppLockVerify');
  expect(await openChart('SOLUSDT', 'spot')).toBe(true);
  expect(currentLocation()).toBe('/securityAppLockVerify');
  closeLockScreen();
  await expect.element(app.getByRole('heading', { name: 'SOL/USDT' })).toBeVisible();

  // This symbol doesn't exist, so the page stays as it is.
  expect(await openChart('GONEUSDT', 'spot')).toBe(false);
  await expect.element(app.getByText('GONEUSDT 当前无法交易')).toBeVisible();
  expect(await openChart('BTCUSDT', '')).toBe(false);
  expect(topPageBelowLock()?.args.symbol).toBe('SOLUSDT');
  // Each chart has replaced the one before, so there is only one to close.
  pop();
  expect(currentLocation()).toBe('/settings');
  expect(await callApp('somethingElse', {})).toMatch('未实现的方法: somethingElse');
});

test("opens the window's settings, and the page to add symbols, only once", async () => {
  await openApp('/settings');
  await connectFloatingWindow();
  const tap = (adds: boolean) =>
    shell.emit('ShellChannels', 'com.raduvaza.overlay_window', {
      id: crypto.randomUUID(),
      method: 'openOverlaySettings',
      args: { adds },
    });
  void push('/securityAppLockVerify');
  // Sent without waiting for replies, so the taps overlap. The second should find the settings
  // open, and the fourth the page to add symbols.
  for (const adds of [false, false, true, true]) tap(adds);
  await expect.poll(() => topPageBelowLock()?.path).toBe('/overlayWindowSymbols');
  // The poll ends as soon as the last page is on top. The extra time lets a leftover tap push a
  // duplicate, which the pops below would reveal.
  await new Promise((done) => setTimeout(done, 50));
  closeLockScreen();
  for (const path of ['/overlayWindowSettings', '/settings']) {
    pop();
    expect(currentLocation()).toBe(path);
  }
});
