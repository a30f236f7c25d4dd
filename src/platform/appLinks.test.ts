/*
 * Tests how links reach `dispatch` in a fake native shell. Each start loads the modules anew, so
 * only the stubbed session storage carries over from one page to the next. Fake timers control
 * both the delay before a link opens and the time in which duplicates are ignored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { installFakeShell } from './testing/fakeShell';

let launch = '';
const shell = installFakeShell({ App: { getLaunchUrl: () => ({ url: launch }) } });

/**
 * Starts the link service in a new page. A second call in the same test simulates a reload, which
 * keeps the session storage.
 */
async function start(launchUrl: string) {
  launch = launchUrl;
  // Resets `initialised` and `last` in the link service. Otherwise a second start would return at
  // once.
  vi.resetModules();
  await import('@capacitor/app'); // loading takes real time, but the test uses fake timers
  const { initAppLinkService } = await import('./appLinks');
  const { log } = await import('./log');
  const dispatch = vi.fn();
  // Not awaited yet: a launch link waits 300 ms on a fake timer, which advances only in the next
  // line.
  const started = initAppLinkService(dispatch);
  await vi.runAllTimersAsync();
  await started;
  const open = async (url: string) => {
    shell.emit('App', 'appUrlOpen', { url });
    await vi.runAllTimersAsync();
  };
  return { dispatch, open, errors: () => log.recent().filter(({ level }) => level === 'error') };
}

beforeEach(() => {
  // A new map for each test, but the same one for all starts within it.
  const stored = new Map<string, string>();
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('opens a launch link once, even if the system reports it twice', async () => {
  const { dispatch, open } = await start('tembix://kyc');
  // Only 300 ms have passed since the launch link was accepted, less than the 2000 ms for
  // duplicates, so it is ignored.
  await open('tembix://kyc');
  expect(dispatch.mock.calls).toEqual([['tembix://kyc']]);
  await vi.advanceTimersByTimeAsync(3000);
  // After another 3000 ms the link counts as new. The report right after it is dropped although
  // the first is still waiting, because `last` is set before the delay.
  shell.emit('App', 'appUrlOpen', { url: 'tembix://kyc' });
  await open('tembix://kyc');
  expect(dispatch).toHaveBeenCalledTimes(2);
});

test('after a reload, opens the launch link only if it is a new one', async () => {
  const { open } = await start('tembix://kyc');
  await open('tembix://invite');
  expect((await start('tembix://invite')).dispatch).not.toHaveBeenCalled();
  expect((await start('tembix://kyc')).dispatch).toHaveBeenCalledOnce();
});

test('keeps a URL within a link unchanged', async () => {
  const { dispatch } = await start('tembix://https://m.tembix.test/news');
  expect(dispatch.mock.calls).toEqual([['tembix://https://m.tembix.test/news']]);
});

test('drops an invalid link, keeps its text out of the log, and still opens later links', async () => {
  // `new URL` throws a TypeError, which is logged as `format`. The launch link has its own
  // `catch`, so the listener for later links is still added.
  const { dispatch, open, errors } = await start('not a link, token=secret');
  await open('also broken');
  await open('tembix://invite');
  expect(dispatch.mock.calls).toEqual([['tembix://invite']]);
  expect(errors().map(({ text }) => text)).toEqual([
    'Failed to get initial link: format',
    'Failed to process link: format',
  ]);
});
