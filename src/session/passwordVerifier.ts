import { errorText, log } from '@/platform/log';
import { fitsVerifier, makeVerifier } from '@/platform/secretVerifier';
import { secureStore } from '@/platform/secureStorage';
import { scopedKeyFor } from '@/platform/storage';
import { currentSession, isCurrent } from './session';

const ROUNDS = 600_000;

export const passwordVerifierKey = (uid: string | null) => scopedKeyFor('auth_pwd_key', uid);

const storedVerifier = () => {
  const { uid } = currentSession();
  return uid ? secureStore().get(passwordVerifierKey(uid)) : null;
};

/**
 * Called after a sign-in with a typed password and after a change of password, for the account
 * that is signed in. The password itself is kept nowhere.
 */
export async function storePasswordVerifier(password: string): Promise<void> {
  const session = currentSession();
  if (!session.uid) return;
  try {
    const verifier = await makeVerifier(password, ROUNDS);
    if (isCurrent(session)) secureStore().set(passwordVerifierKey(session.uid), verifier);
  } catch (error) {
    log.error(`password verifier not stored: ${errorText(error)}`);
  }
}

/** When nobody knows which password holds now, the next sign-in with one tells. */
export const forgetPasswordVerifier = () =>
  secureStore().remove(passwordVerifierKey(currentSession().uid));

/** False when this account never signed in here with a password. */
export const canCheckLoginPassword = () => Boolean(storedVerifier());

/** Compares on the device; false also when it can't. */
export async function checkLoginPassword(password: string): Promise<boolean> {
  const verifier = storedVerifier();
  try {
    return verifier !== null && (await fitsVerifier(password, verifier));
  } catch (error) {
    log.error(`password verifier not read: ${errorText(error)}`);
    return false;
  }
}
