import { errorText, log } from '@/platform/log';
import { fitsVerifier, makeVerifier } from '@/platform/secretVerifier';
import { secureStore } from '@/platform/secureStorage';
import { attemptsAt } from './attempts';
import { passwordVerifierKey } from './savedAccounts';
import { sealedKey } from './sealedKey';
import { currentSession, isCurrent } from './session';

const ROUNDS = 600_000;

/** The exchange takes no more after so many wrong ones: nor does the phone, which could be asked for ever. */
const attempts = attemptsAt((uid) => sealedKey(uid, 'passwordAttempts'));

export const passwordAttemptsLeft = attempts.left;

const storedVerifier = () => {
  const { uid } = currentSession();
  return uid ? secureStore().get(passwordVerifierKey(uid)) : null;
};

/**
 * What a login password can be checked against; the password itself is kept nowhere. It takes a
 * while on purpose: begin it while the user or the exchange is busy with something else.
 */
export async function makePasswordVerifier(password: string): Promise<string | null> {
  try {
    return await makeVerifier(password, ROUNDS);
  } catch (error) {
    log.error(`password verifier not made: ${errorText(error)}`);
    return null;
  }
}

/**
 * Called after a sign-in with a typed password and after a change of password, for the account
 * that is signed in. Ends when the device has kept it.
 */
export async function storePasswordVerifier(made: Promise<string | null>): Promise<void> {
  const session = currentSession();
  const verifier = await made;
  // Without a new one the next sign-in makes it; an old one would fit the wrong password.
  if (session.uid && isCurrent(session)) {
    await Promise.all([
      attempts.restore(),
      secureStore().set(passwordVerifierKey(session.uid), verifier),
    ]);
  }
}

/** When nobody knows which password holds now, the next sign-in with one tells. */
export const forgetPasswordVerifier = (uid: string | null) =>
  secureStore().remove(passwordVerifierKey(uid));

/** False until this account has signed in here with a password, anew after too many wrong ones. */
export const canCheckLoginPassword = () => Boolean(storedVerifier()) && attempts.left() > 0;

/** Compares on the device, and counts wrong ones; false also when it can't. */
export async function checkLoginPassword(password: string): Promise<boolean> {
  const session = currentSession();
  const verifier = (await attempts.areLeft()) ? storedVerifier() : null;
  if (verifier === null) return false;
  const fits = await fitsVerifier(password, verifier).catch((error) => {
    log.error(`password verifier not read: ${errorText(error)}`);
    return false;
  });
  if (!isCurrent(session)) return false;
  await (fits ? attempts.restore() : attempts.countWrong());
  return fits;
}
