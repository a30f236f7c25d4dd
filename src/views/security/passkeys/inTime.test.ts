import { beforeEach, expect, test, vi } from 'vitest';
import { inTime } from './inTime';

const page = Object.assign(new EventTarget(), { hidden: false });
const show = (isShown: boolean) => {
  page.hidden = !isShown;
  page.dispatchEvent(new Event('visibilitychange'));
};
const after = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));
/** All clocks go on, but the page doesn't. */
const sleep = () => vi.setSystemTime(Date.now() + 60_000);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('document', page);
  show(true);
});

const noop = () => {};

test.each([
  ['counts while the check is quick', noop, () => after(8_000), 'token'],
  ['doesn’t wait longer than for ten seconds', noop, () => after(30_000), null],
  ['is over when the phone slept before the page heard of it', sleep, noop, null],
  ['is over when the phone slept during the check', noop, sleep, null],
  [
    'is over when the phone was put away meanwhile',
    noop,
    () => {
      show(false);
      show(true);
    },
    null,
  ],
  [
    'counts where the phone covers the app to ask for it',
    () => show(false),
    () => show(true),
    'token',
  ],
])('a finger %s', async (_, whileSigning, whileChecking, expected) => {
  const outcome = inTime(
    async () => {
      // Whoever looks for his finger may take his time.
      await after(20_000);
      await whileSigning();
    },
    async () => {
      await whileChecking();
      return 'token';
    },
  );
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await outcome).toBe(expected);
});
