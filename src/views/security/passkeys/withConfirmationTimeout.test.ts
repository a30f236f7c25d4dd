import { beforeEach, expect, test, vi } from 'vitest';
import { withConfirmationTimeout } from './withConfirmationTimeout';

const page = Object.assign(new EventTarget(), { hidden: false });
const setVisible = (isVisible: boolean) => {
  page.hidden = !isVisible;
  page.dispatchEvent(new Event('visibilitychange'));
};
const wait = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));
/** Simulates a phone that sleeps: time passes, but no timers run. */
const letPhoneSleep = () => vi.setSystemTime(Date.now() + 60_000);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('document', page);
  setVisible(true);
});

const noop = () => {};

test.each([
  ['is valid if the check takes less than ten seconds', noop, () => wait(8_000), 'token'],
  ['expires if the check takes longer than ten seconds', noop, () => wait(30_000), null],
  ['expires if the phone sleeps before the page receives it', letPhoneSleep, noop, null],
  ['expires if the phone sleeps during the check', noop, letPhoneSleep, null],
  [
    'expires if the app is in the background during the check',
    noop,
    () => {
      setVisible(false);
      setVisible(true);
    },
    null,
  ],
  [
    'is valid if the phone covers the app only to ask for it',
    () => setVisible(false),
    () => setVisible(true),
    'token',
  ],
])('a passkey confirmation %s', async (_, whileSigning, whileChecking, expected) => {
  const outcome = withConfirmationTimeout(
    async () => {
      // The user may take their time to confirm.
      await wait(20_000);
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
