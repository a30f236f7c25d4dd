import { describeError, log } from '@/platform/log';
import { makeVerifier, matchesVerifier } from '@/platform/secretVerifier';
import { secureStore } from '@/platform/secureStorage';
import { createAttemptLimit } from './createAttemptLimit';
import { passwordVerifierKey } from './savedAccounts';
import { secureEntryKey } from './secureEntryKey';
import { currentSession, isCurrentSession } from './session';

const HASH_ROUNDS = 600_000;

/**
 * After too many wrong passwords, the exchange accepts no more. The device has the same limit, as
 * passwords could otherwise be guessed forever.
 */
const attempts = createAttemptLimit((uid) => secureEntryKey(uid, 'passwordAttempts'));

export const passwordAttemptsLeft = attempts.remaining;

const storedVerifier = () => {
  const { uid } = currentSession();
  return uid ? secureStore().get(passwordVerifierKey(uid)) : null;
};

/**
 * Returns a salted hash to check the login password against. The password itself is never stored.
 * Slow on purpose: start it while waiting for the user or the exchange.
 */
export async function makePasswordVerifier(password: string): Promise<string | null> {
  try {
    return await makeVerifier(password, HASH_ROUNDS);
  } catch (error) {
    log.error(`Creating the password verifier failed: ${describeError(error)}`);
    return null;
  }
}

/**
 * Stores the verifier of the signed-in account. Called after a sign-in with a typed password, and
 * after a change of password.
 */
export async function storePasswordVerifier(newVerifier: Promise<string | null>): Promise<void> {
  const session = currentSession();
  const verifier = await newVerifier;
  // If there is no new verifier, this deletes the old one, which would accept the previous
  // password. The next sign-in creates a new one.
  if (session.uid && isCurrentSession(session)) {
    await Promise.all([
      attempts.reset(),
      secureStore().set(passwordVerifierKey(session.uid), verifier),
    ]);
  }
}

/**
 * Called when it is unclear which password is valid. The next sign-in with a password stores a new
 * verifier.
 */
export const forgetPasswordVerifier = (uid: string | null) =>
  secureStore().remove(passwordVerifierKey(uid));

/**
 * Returns false until the user has signed in to this account on this device with a password, and
 * again after too many wrong passwords.
 */
export const canCheckLoginPassword = () => Boolean(storedVerifier()) && attempts.remaining() > 0;

/**
 * Checks the password on the device, and counts wrong ones. Also returns false if it can't be
 * checked.
 */
export async function checkLoginPassword(password: string): Promise<boolean> {
  const session = currentSession();
  const verifier = (await attempts.hasRemaining()) ? storedVerifier() : null;
  if (verifier === null) return false;
  const isCorrect = await matchesVerifier(password, verifier).catch((error) => {
    log.error(`Checking the login password failed: ${describeError(error)}`);
    return false;
  });
  if (!isCurrentSession(session)) return false;
  await (isCorrect ? attempts.reset() : attempts.countWrongAttempt());
  return isCorrect;
}
