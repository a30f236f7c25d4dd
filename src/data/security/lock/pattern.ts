import { describeError, log } from '@/platform/log';
import { makeVerifier, matchesVerifier } from '@/platform/secretVerifier';
import { currentSession, isCurrentSession } from '@/session';
import { appLockSettings } from './appLockSettings';
import { backUpLockSettings } from './backUpLockSettings';

/**
 * Points of a pattern in the order in which they were joined, from 0 (top left) to 8 (bottom
 * right).
 */
export type Pattern = readonly number[];

/**
 * Number of hash rounds. One check takes a phone a moment, which makes it slow to try all
 * patterns.
 */
const HASH_ROUNDS = 200_000;

/** Earlier versions stored the pattern itself instead of a verifier. */
const isPlainPattern = (stored: string) => /^[0-8]+$/.test(stored);

async function storePattern(pattern: string): Promise<boolean> {
  const session = currentSession();
  const verifier = await makeVerifier(pattern, HASH_ROUNDS);
  return isCurrentSession(session) && appLockSettings.gesturePwd.set(verifier);
}

/**
 * Stores the pattern, then turns the lock on. Returns false if the pattern can't be stored: nobody
 * could open a lock without a pattern.
 */
export async function setPattern(pattern: Pattern): Promise<boolean> {
  try {
    if (!(await storePattern(pattern.join('')))) return false;
    const isOn = appLockSettings.isGesturePwdOpen.set(true);
    await backUpLockSettings();
    return isOn;
  } catch (error) {
    log.error(`Storing the lock pattern failed: ${describeError(error)}`);
    return false;
  }
}

export function removePattern() {
  appLockSettings.isGesturePwdOpen.set(false);
  appLockSettings.gesturePwd.set('');
  void backUpLockSettings();
}

export async function isCorrectPattern(pattern: Pattern): Promise<boolean> {
  const stored = appLockSettings.gesturePwd.get();
  const drawn = pattern.join('');
  if (isPlainPattern(stored)) {
    if (drawn === stored)
      void storePattern(drawn)
        .then(backUpLockSettings)
        .catch(() => {});
    return drawn === stored;
  }
  try {
    return await matchesVerifier(drawn, stored);
  } catch (error) {
    log.error(`Checking the lock pattern failed: ${describeError(error)}`);
    return false;
  }
}
