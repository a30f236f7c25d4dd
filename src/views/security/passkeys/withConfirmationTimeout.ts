import { SLOW_CHECK_LIMIT_MS, startTapStopwatch } from '@/data/sending';
import { withTimeout } from '@/lib/withTimeout';
import { detectBackgrounding } from '@/platform/appLifecycle';

/**
 * Runs `sign`, where the user confirms with a fingerprint or face, then `check`. Resolves to the
 * result of `check`, or to null if it took longer than `SLOW_CHECK_LIMIT_MS` or the app was in the
 * background meanwhile: a confirmation expires like a tap, so that nothing happens unexpectedly.
 */
export async function withConfirmationTimeout<Signed, Checked>(
  sign: () => Promise<Signed>,
  check: (signed: Signed) => Promise<Checked>,
): Promise<Checked | null> {
  // It isn't known when exactly the user confirmed, so `elapsed` starts shortly before that: at the
  // second-last tick. The last tick can be too late: when a phone wakes up, the timer may run after
  // the confirmation, but before `sign` resolves.
  let elapsed = startTapStopwatch();
  let elapsedSinceLastTick = elapsed;
  const ticker = setInterval(() => {
    elapsed = elapsedSinceLastTick;
    elapsedSinceLastTick = startTapStopwatch();
  }, 1_000);
  const signed = await sign().finally(() => clearInterval(ticker));

  // Only watch from here on: some phones cover the app while they ask for the fingerprint.
  const backgrounding = detectBackgrounding();
  try {
    const remainingMs = Math.max(0, SLOW_CHECK_LIMIT_MS - elapsed());
    const checked = await withTimeout(check(signed), remainingMs).catch(() => null);
    return elapsed() < SLOW_CHECK_LIMIT_MS && !backgrounding.wasAway() ? checked : null;
  } finally {
    backgrounding.end();
  }
}
